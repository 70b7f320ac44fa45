/** What lists are asked for. */

/** Whether one of these texts holds the word. */
export const speaksOf = (word: unknown, ...texts: string[]): boolean => {
  const sought = String(word ?? '')
    .trim()
    .toLowerCase()
  return !sought || texts.some(text => text.toLowerCase().includes(sought))
}

/** "1,3": one of these; all when nothing is chosen */
export const isOneOf = (chosen: unknown, value: number): boolean =>
  chosen === null || chosen === undefined || chosen === '' || String(chosen).split(',').includes(String(value))

/** Times are asked for with a blank in the middle, and kept with a "T". */
export const moment = (time: unknown): string => String(time ?? '').replace(' ', 'T')
export const isBetween = (time: string, from: unknown, to: unknown): boolean =>
  (!from || time >= moment(from)) && (!to || time <= moment(to))

/** The latest first: `rows.sort(latest('entrytime'))` */
export const latest =
  <Field extends string>(time: Field) =>
  (a: Record<Field, string> & { id: number }, b: Record<Field, string> & { id: number }): number =>
    b[time].localeCompare(a[time]) || b.id - a.id
