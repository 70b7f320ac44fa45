import { computed, onScopeDispose, reactive } from 'vue'
import { calls, onShow, post, report } from '@/runtime'
import { useStore, type Dictionaries } from '.'
import { fleet, workshop, type StatusReply } from './backends'

/** One entry of a business backend's dictionaries. */
export interface DictionaryRow {
  categoryCode: string
  /** what records hold: "1", but also "0" or "02" */
  dicValue: string
  dicName: string
  sort?: number
}
/** as a `PickerField` takes it */
export interface Choice {
  value: string
  text: string
}
/** A dictionary on a page: empty until it is there. */
export interface Dictionary {
  /** value → name */
  names: Record<string, string>
  /** in the backend's own order */
  choices: Choice[]
}

const GOOD_FOR = 7_200_000
const EVERYTHING = { pageIndex: 1, pageSize: 10_000 }
const rowsAt = (path: string) => post<typeof EVERYTHING, StatusReply<{ data: DictionaryRow[] }>>(path)

const read = ({ codes, order }: Dictionaries, code: string): Dictionary => ({
  names: { ...codes?.[code] },
  choices: (order?.[code] ?? []).map(value => ({ value, text: codes?.[code]?.[value] ?? '' })),
})

/** what the live pages need: resolved at once by dictionaries that are there */
const wanted = new Set<() => Promise<unknown>>()
/** Asks again for what a page lacks, after a call that failed. */
export const fetchMissing = (): Promise<unknown> => Promise.all([...wanted].map(load => load()))

/** A backend's dictionaries, all fetched at once when one is missing or they have grown old. */
function dictionaries(
  load: (all: typeof EVERYTHING) => Promise<StatusReply<{ data: DictionaryRow[] }>>,
  kept: () => Dictionaries,
  keep: (all: Dictionaries) => void,
) {
  let fetching: { before: Dictionaries; all: Promise<Dictionaries> } | undefined

  async function fetchAll(before: Dictionaries): Promise<Dictionaries> {
    const all: Required<Dictionaries> = { startTime: Date.now(), codes: {}, order: {} }
    const { data } = (await load(EVERYTHING)).data
    for (const { categoryCode, dicValue, dicName } of [...data].sort((a, b) => (a.sort ?? 0) - (b.sort ?? 0))) {
      ;(all.codes[categoryCode] ??= {})[dicValue] = dicName
      ;(all.order[categoryCode] ??= []).push(String(dicValue))
    }
    // Another company has been entered meanwhile: these are not its words.
    if (kept() === before) keep(all)
    return all
  }

  async function withCode(code: string): Promise<Dictionaries> {
    const before = kept()
    const { startTime = 0, codes } = before
    if (codes?.[code] && Date.now() - startTime <= GOOD_FOR) return before
    if (fetching?.before !== before) {
      const mine = { before, all: fetchAll(before) }
      const forget = () => void (fetching === mine && (fetching = undefined))
      mine.all.then(forget, forget)
      fetching = mine
    }
    return fetching.all
  }

  return {
    /** value → name; a copy that the caller may change */
    names: async (code: string): Promise<Record<string, string>> => read(await withCode(code), code).names,
    choices: async (code: string): Promise<Choice[]> => read(await withCode(code), code).choices,
    /** For the page's script: fetched when the page shows, and there for its template as soon as it has come. */
    use(code: string): Dictionary {
      const words = computed(() => read(kept(), code))
      const load = () => withCode(code)
      onShow(() => void load().catch(report))
      wanted.add(load)
      onScopeDispose(() => wanted.delete(load))
      return reactive({ names: computed(() => words.value.names), choices: computed(() => words.value.choices) })
    },
  }
}

const { CommonQueryCategoryDetailList } = calls(fleet, {
  CommonQueryCategoryDetailList: rowsAt('/api/AppCommon/QueryCategoryDetailList'),
})
export const {
  names: getQmCategory,
  choices: getQmCategoryListObj,
  use: useQmCategory,
} = dictionaries(
  CommonQueryCategoryDetailList,
  () => useStore().qm_category_obj,
  all => useStore().saveQmCategory(all),
)

const { apiCategoryQueryCategoryDetailListByPost } = calls(workshop, {
  apiCategoryQueryCategoryDetailListByPost: rowsAt('/api/Category/QueryCategoryDetailList'),
})
export const { names: getWxCategory, use: useWxCategory } = dictionaries(
  apiCategoryQueryCategoryDetailListByPost,
  () => useStore().wx_category_obj,
  all => useStore().saveWxCategory(all),
)
