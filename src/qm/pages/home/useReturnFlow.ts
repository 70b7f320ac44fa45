import { reactive } from 'vue'
import { ask, onShow, report } from '@/runtime'
import { useStore } from '@/store'
import { company, type CompanySetting } from '../../api/company'

const KIND = 5
const setting = (simple: boolean): CompanySetting => ({
  name: '退车流程模式',
  dicKey: 'returnCarType',
  dicValue: simple ? '2' : '1',
})

/** How the company takes cars back: in the standard way, or the simple one. */
export function useReturnFlow() {
  const { companyId = 0 } = useStore().qm_user_info
  let changes = 0

  async function read() {
    const before = changes
    const { data } = await company.APPCompanySettGetList({ companyId, dicType: KIND })
    const [first] = data ?? []
    if (before === changes && first?.dicKey === setting(true).dicKey)
      flow.simple = first.dicValue === setting(true).dicValue
  }
  onShow(() => read().catch(report))

  const flow = reactive({
    simple: false,
    busy: false,
    async change() {
      const simple = !flow.simple
      const question = simple ? '是否关闭标准流程，启用简化流程' : '是否关闭简化流程，启用标准流程'
      if (flow.busy || !(await ask('', { title: question }))) return
      changes++
      flow.busy = true
      try {
        await company.APPCompanySettSett({ companyId, dicType: KIND, items: [setting(simple)] })
        flow.simple = simple
      } finally {
        changes++
        flow.busy = false
      }
    },
  })
  return flow
}
