import { defineStore } from 'pinia'
import { computed, reactive, watch } from 'vue'
import { useAction } from '@/components/form/useSubmit'
import { isOnline, onShow, report, usePage } from '@/runtime'
import { useStore } from '@/store'
import { can } from '@/store/rights'
import { devices, type DeviceAlarm } from '../../api/devices'
import { reports } from '../../api/reports'

/** What the workbench knew last: it is opened anew by each change of tabs, and its figures stay until newer ones are in. */
const useLast = defineStore('workbench', {
  state: () => ({
    /** whose figures these are */
    staffId: undefined as number | undefined,
    counts: undefined as Record<string, number> | undefined,
    alarms: undefined as DeviceAlarm[] | undefined,
  }),
})

/** The company's figures and the alarms that nobody has dealt with, fetched each time the page shows. */
export function useDesk() {
  const store = useStore()
  const last = useLast()
  const staffId = store.qm_user_info.id
  if (last.staffId !== staffId) last.$reset()
  last.staffId = staffId
  const isStillMine = () => last.staffId === staffId

  async function count() {
    if (!can('AppReportCarprofit', 'GetAPPReportManage')) return
    const { data } = await reports.ReportCarprofitGetAPPReportManage()
    if (isStillMine()) last.counts = data ?? {}
  }
  async function listen() {
    if (!can('ApptboxDevice', 'GetUserWarningListById')) return
    const asked = { pageIndex: 1, pageSize: 10, isdispose: 'false' } as const
    const { data } = await devices.tboxDeviceGetUserWarningListById(asked, { quiet: true })
    if (isStillMine()) last.alarms = data.data ?? []
  }
  const renew = () => Promise.all([count(), listen()])
  const desk = reactive({
    counts: computed(() => last.counts),
    alarms: computed(() => last.alarms),
    renew: useAction(renew),
  })
  const renewAgain = () => desk.renew().catch(report)
  onShow(renewAgain)
  const { isCurrent } = usePage()
  watch(isOnline, online => void (online && isCurrent() && renewAgain()))
  return desk
}
