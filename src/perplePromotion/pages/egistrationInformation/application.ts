import { memberRecord } from '$ajax/memberRecord'
import type { Rule } from '@/components/form/check'
import { myId } from '@/my/api/profile'
import { showModal, toast } from '@/runtime'
import { isPhone } from '@/utils/text'

/** What every application tells. */
export interface Applicant {
  /** of the member's record; none yet: '' */
  vipid: number | ''
  name: string
  /** 1 a man, 0 a woman */
  sex: number
  mobile: string
  /** joined by "-" */
  platform: string
}

export const who: Rule<Applicant>[] = [
  ['name', '请输入姓名'],
  ['mobile', '请输入手机号'],
  [({ mobile }) => isPhone(mobile), '请输入正确的手机号'],
]

const recordOfMine = async () => memberRecord.GetWxVipinfoByIdAsyn({ Userid: await myId() })
export const myVipid = async (): Promise<number | ''> => (await recordOfMine()).data?.vipid ?? ''

/**
 * An application begins with what its form shows of the member's record, and with nothing else of it: that would go out too,
 * and land on another task.
 */
export async function begin<F extends Applicant>(blank: F, tells = true): Promise<F> {
  const { res, data, msg, message } = await recordOfMine()
  if (!res && tells) toast(msg || message || '请求失败')
  const known = Object.entries((res && data) || {}).filter(([name, value]) => name in blank && (value || value === 0))
  return { ...blank, ...Object.fromEntries(known) }
}

/** How an application for this task is looked for. One that was refused counts no more; an older one may stand there. */
export function filedFor(TaskId: string) {
  async function count() {
    const { data } = await memberRecord.GetWxVipinfoListAsyn({ Userid: await myId() })
    return data?.filter(({ taskId, status }) => String(taskId) === TaskId && status !== 2).length ?? 0
  }
  return { standing: count, arrived: async (_: unknown, before: number) => (await count()) > before }
}

/** The last word; the form leads back to the tasks. */
export async function tellFiled(): Promise<string> {
  await showModal({ content: '您的信息申请已提交，请耐心等待工作人员审核，谢谢！', showCancel: false })
  return ''
}
