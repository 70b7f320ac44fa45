import type { Fact } from '@/components/record/FactList.vue'
import { joined } from '@/utils/text'
import type { Ends } from '../api/cargo'

type Places = Pick<Ends, 'cityStart' | 'districtStart' | 'cityEnd' | 'districtEnd'>
export const fromOf = (of: Places): string => joined('', of.cityStart, of.districtStart)
export const toOf = (of: Places): string => joined('', of.cityEnd, of.districtEnd)

/** Where a cargo was loaded and unloaded. */
export const placesOf = (of: Places, from = '装货地点', to = '卸货地点'): readonly Fact[] => [
  [from, fromOf(of)],
  [to, toOf(of)],
]
