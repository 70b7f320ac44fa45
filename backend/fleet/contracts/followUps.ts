/*
 * Keeps notes of talks with customers and answers the calls that list, show, add and change them.
 * Rows hold only the customer's id; `seenFollowUps` joins name and phone at each reading and
 * leaves out customers the caller can't see. All reading goes through it, whereas writing goes to
 * the stored rows after `taken` has checked the body.
 */
import type { FollowUp, FollowUpRecord } from '../../../src/qm/api/customers.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import { daysAgo } from '../../time.ts'
import { collection } from '../../world.ts'
import { desk, type Eye } from '../organisation/desk.ts'
import { customers, seesCustomer } from './customers.ts'

/** The customer's name and phone are their own. */
type FollowUpRow = Omit<FollowUpRecord, 'fullName' | 'phone'>
const notes = [
  '电话回访，客户反馈续航比上个月少了约二十公里，已预约周六到店检测电池。',
  '上门拜访。客户年底要增加两台冷藏车，想了解以租代购的方案，周五前给报价。',
  '提醒本月租金，客户说货款周三到账，届时一起付清。',
  '合同快到期，客户有意续租一年，希望月租便宜两百。',
  '车辆右后视镜损坏，指引客户走保险。',
]
/**
 * The first four belong to customer 1. The others step by seven through the first 60 customers
 * without meeting one twice: index 4 gives 29, index 5 gives 36. They lie 3.4 days apart, the
 * latest about five hours back.
 */
export const followUps = collection<FollowUpRow>('id', () =>
  Array.from({ length: 26 }, (_, index) => ({
    id: index + 1,
    driverId: index < 4 ? 1 : ((index * 7) % 60) + 1,
    content: notes[index % notes.length]!,
    followTime: daysAgo(index * 3.4 + 0.2),
    img: '',
  })),
)

export const seenFollowUps = (call: Eye): FollowUpRecord[] =>
  call
    .rows(followUps)
    .flatMap(row => {
      const customer = call.find(customers, row.driverId)
      // A note whose customer has been deleted drops out here too. The result is a copy, so
      // changing it doesn't change what is stored.
      return seesCustomer(call, customer) ? [{ ...row, fullName: customer.fullName, phone: customer.phone }] : []
    })
    .sort((a, b) => b.followTime.localeCompare(a.followTime))

export default desk(({ post }) => {
  // Gives the row without its id, for adding and updating alike, or refuses.
  function taken(call: Eye, sent: FollowUp) {
    const { driverId, content, followTime, img } = sent
    const customer = call.find(customers, driverId)
    must(seesCustomer(call, customer), '客户名称不能为空')
    mustTell(sent, { fullName: customer.fullName }, '客户信息已变更，请重新选择客户')
    must(content?.trim(), '客户跟进内容不能为空')
    must(followTime, '跟进日期不能为空')
    // The id may arrive as text and is kept as a number, since the list compares it strictly. The
    // space between day and time becomes a T, so that all times have one form; they are sorted as
    // text.
    return { driverId: Number(driverId), content: content.trim(), followTime: followTime.replace(' ', 'T'), img }
  }
  const found = (call: Eye & { body: { id?: unknown } }) => {
    // Searching what is seen makes a foreign note look the same as a missing one.
    const row = seenFollowUps(call).find(({ id }) => id === Number(call.body.id))
    must(row, '该跟进记录不存在或已被删除')
    return row
  }

  post<{ driverId: number | string; driverName: string }>('/api/AppDriverFollow/GetSjDriverFollowList', call => {
    const { driverId, driverName = '' } = call.body
    // An id other than 0 decides alone and the name is ignored. Without one the name is searched
    // for, and an empty name matches everybody.
    const rows = seenFollowUps(call).filter(row =>
      Number(driverId) ? row.driverId === Number(driverId) : row.fullName.includes(driverName.trim()),
    )
    return paged(call, rows)
  })
  post<{ id: number }>('/api/AppDriverFollow/GetDetail', call => status.ok(found(call)))
  post<FollowUp>('/api/AppDriverFollow/Add', call => {
    const row = taken(call, call.body)
    return status.ok(call.add(followUps, id => ({ id, ...row })).id, '新增成功')
  })
  post<FollowUpRecord>('/api/AppDriverFollow/Update', call => {
    const { id, driverId } = found(call)
    mustTell(call.body, { driverId }, '跟进记录的客户不能修改')
    // `found` gave a copy with name and phone, so the stored row is fetched for writing. `taken`
    // has no `id` in its result, which therefore stays.
    Object.assign(call.find(followUps, id)!, taken(call, call.body))
    return status.ok(id, '修改成功')
  })
})
