/** How a value or a state stands out: what is under way, well, soon due, wrong, past. */
export type Tone = 'blue' | 'green' | 'orange' | 'red' | 'grey'
export type Value = string | number | null | undefined

/** A label and its value, as cards show them. */
export type Field = readonly [label: string, value: Value, tone?: Tone]

export interface Tag {
  text: Value
  tone?: Tone
  solid?: boolean
  /** does something of its own; when it answers false, the tap goes on to the card */
  tap?: () => unknown
}

export const shown = (value: Value): string | number =>
  value === null || value === undefined || value === '' ? '-' : value
