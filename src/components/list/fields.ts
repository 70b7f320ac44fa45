import type { Tone } from '@/utils/states'
import type { Value } from '@/utils/text'

/** A label and its value, as cards show them. */
export type Field = readonly [label: string, value: Value, tone?: Tone]

export interface Tag {
  text: Value
  /** as its text says (`toneOf`) when left out */
  tone?: Tone
  solid?: boolean
  /** does something of its own; when it answers false, the tap goes on to the card */
  tap?: () => unknown
}
