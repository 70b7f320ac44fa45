/** A door from a vehicle or customer to one kind of their records. */
export interface Tile {
  label: string
  /** name of its picture */
  icon: string
  route: string
  query: Record<string, string | number>
  right: readonly [controller: string, action: string]
}
