/** Records hold their numbers as numbers; where one is a text, its field is told with `text`. */
export type BoundNumber =
  { modelValue: number | null | undefined; text?: false } | { modelValue: string | null | undefined; text: true }
