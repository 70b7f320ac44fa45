/*
 * What the app uses beyond its oldest engines, Chromium 88 and Safari 15. The types of what ships know those engines and
 * what stands here: whatever else is newer doesn't pass them.
 */
declare global {
  interface Array<T> {
    at(index: number): T | undefined
    findLast<S extends T>(fits: (value: T, index: number, all: T[]) => value is S): S | undefined
    findLast(fits: (value: T, index: number, all: T[]) => unknown): T | undefined
    with(index: number, value: T): T[]
  }
  interface ReadonlyArray<T> {
    at(index: number): T | undefined
    findLast<S extends T>(fits: (value: T, index: number, all: readonly T[]) => value is S): S | undefined
    findLast(fits: (value: T, index: number, all: readonly T[]) => unknown): T | undefined
    with(index: number, value: T): T[]
  }
  interface String {
    at(index: number): string | undefined
  }
  interface ErrorConstructor {
    /** Old engines leave the cause out. */
    new (message: string, options: { cause: unknown }): Error
  }
  interface ObjectConstructor {
    hasOwn(object: object, key: PropertyKey): boolean
  }
}

/**
 * Leaves alone whatever the engine already has, inherited names included, because `in` looks up
 * the prototype chain. The properties aren't enumerable, so a `for...in` over an array doesn't
 * meet them.
 */
function add(target: object, functions: Record<string, unknown>) {
  for (const [name, value] of Object.entries(functions))
    if (!(name in target)) Object.defineProperty(target, name, { value, writable: true, configurable: true })
}

/**
 * Serves arrays and strings alike. Negative indexes count from the end: with length 3, -1 reads
 * index 2.
 */
function at(this: ArrayLike<unknown>, index: number) {
  return this[index < 0 ? this.length + index : index]
}
add(String.prototype, { at })
add(Array.prototype, {
  at,
  findLast(this: unknown[], fits: (value: unknown, index: number, all: unknown[]) => unknown) {
    for (let index = this.length - 1; index >= 0; index--) if (fits(this[index], index, this)) return this[index]
    return undefined
  },
  with(this: unknown[], index: number, value: unknown) {
    // Writes to a copy; the array it is called on stays as it was.
    const copy = [...this]
    copy[index < 0 ? this.length + index : index] = value
    return copy
  },
})
// Borrowed from the prototype, so it also works on objects that have no prototype or a key named
// hasOwnProperty.
add(Object, { hasOwn: (object: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(object, key) })
add(CanvasRenderingContext2D.prototype, {
  // Adds to the current path, clockwise from the right end of the top left arc. For 100 by 40 at
  // 0,0 with radius 8 it starts at 8,0, and the last arc ends there again.
  roundRect(this: CanvasRenderingContext2D, x: number, y: number, width: number, height: number, radius: number) {
    this.moveTo(x + radius, y)
    this.arcTo(x + width, y, x + width, y + height, radius)
    this.arcTo(x + width, y + height, x, y + height, radius)
    this.arcTo(x, y + height, x, y, radius)
    this.arcTo(x, y, x + width, y, radius)
    this.closePath()
  },
})

/**
 * Makes this a module, which `declare global` needs.
 */
export {}
