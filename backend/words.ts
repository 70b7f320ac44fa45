import type { DictionaryRow } from '../src/store/dictionaries.ts'

/** One entry of a backend's dictionaries. */
export type DictionaryEntry = Required<DictionaryRow> & { id: number }

/** Reads them from a text with a code and its words a line, in the order in which they are offered:
 *  "Car_rentingStatus 1=已租 0=未租". Values are the backend's own: with gaps, from 0, and texts such as "02". */
export const wordsOf = (text: string): DictionaryEntry[] =>
  text
    .split('\n')
    .flatMap(line => {
      const [categoryCode = '', ...entries] = line.split(' ')
      return entries.map((entry, index) => {
        const [dicValue = '', dicName = ''] = entry.split('=')
        return { categoryCode, dicValue, dicName, sort: index + 1 }
      })
    })
    .map((entry, index) => ({ id: index + 1, ...entry }))
