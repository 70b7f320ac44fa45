import { computed, onMounted, shallowRef } from 'vue'
import { circle } from '$ajax/circle'
import type { JobRecord, JobTag } from '$ajax/recruitment'
import { report, withLoading } from '@/runtime'
import { fromJson } from '@/utils/json'
import { decimal } from '@/utils/money'

/** "800", "12.35k" */
function short(salary: number): string {
  const yuan = decimal(salary)
  return yuan.lt(1000) ? yuan.toString() : `${yuan.div(1000).toDecimalPlaces(2)}k`
}
/** "5k-8k元/月"; "面议" where that is still to be talked about */
export const payOf = ({ minSalary, maxSalary }: JobRecord, between: string, unit = ''): string =>
  Number(maxSalary) ? `${short(minSalary)}${between}${short(maxSalary)}${unit}` : '面议'

export function tagsOf({ tag }: JobRecord): string[] {
  const tags = fromJson(tag ?? undefined)
  return Array.isArray(tags) ? (tags as (JobTag | null)[]).flatMap(each => each?.categoryDname || []) : []
}

/** The tags that jobs can have, and what a sheet of them needs: `come()` asks again for those that haven't come. */
export function useJobTags() {
  const tags = shallowRef<JobTag[]>([])
  async function load() {
    tags.value = (await circle.getDynamicType({ categoryname: 'T_DriverRecruitment' })).data ?? []
  }
  onMounted(() => void load().catch(report))
  return {
    tags,
    options: computed(() => tags.value.map(({ categoryDid: value, categoryDname: text }) => ({ value, text }))),
    come: async () => void (tags.value.length || (await withLoading(load()))),
  }
}
