import { useStore, type Dictionaries } from '@/store'

/** One entry of a business backend's dictionaries. */
export interface DictionaryRow {
  categoryCode: string
  dicValue: string
  dicName: string
  sort?: number
}
export interface Choice {
  value: string
  label: string
}

const GOOD_FOR = 7_200_000

/** A backend's dictionaries, all fetched at once when one is missing or they have grown old. */
export function dictionaries(
  load: () => Promise<DictionaryRow[]>,
  kept: () => Dictionaries,
  keep: (all: Dictionaries) => void,
) {
  let fetching: { store: object; all: Promise<Dictionaries> } | undefined

  async function fetchAll(): Promise<Dictionaries> {
    const all: Required<Dictionaries> = { startTime: Date.now(), codes: {}, order: {} }
    const rows = [...(await load())].sort((a, b) => (a.sort ?? 0) - (b.sort ?? 0))
    for (const { categoryCode, dicValue, dicName } of rows) {
      ;(all.codes[categoryCode] ??= {})[dicValue] = dicName
      ;(all.order[categoryCode] ??= []).push(dicValue)
    }
    keep(all)
    return all
  }

  async function withCode(code: string): Promise<Dictionaries> {
    const { startTime = 0, codes } = kept()
    if (codes?.[code] && Date.now() - startTime <= GOOD_FOR) return kept()
    const store = useStore()
    if (fetching?.store !== store) fetching = { store, all: fetchAll().finally(() => (fetching = undefined)) }
    return fetching.all
  }

  return {
    /** value → name; a copy that the caller may change */
    names: async (code: string): Promise<Record<string, string>> => ({ ...(await withCode(code)).codes?.[code] }),
    /** in the backend's own order */
    choices: async (code: string): Promise<Choice[]> => {
      const { codes, order } = await withCode(code)
      return (order?.[code] ?? []).map(value => ({ value, label: codes?.[code]?.[value] ?? '' }))
    },
  }
}
