import type { MemberRecord, TaskReviewStatus } from '$ajax/memberRecord'
import { collection, type World } from '../../world.ts'

/** What drivers have told about themselves. */
export interface Member extends MemberRecord {
  userId: number
}
export const members = collection<Member>('vipid', () =>
  [
    {
      userId: 1003,
      name: '黄建军',
      mobile: '19900000003',
      address: '福永街道凤凰工业区12栋',
      platform: '快狗-滴滴货运',
    },
    { userId: 1001, name: '陈志远', mobile: '19900000001', address: '西乡街道宝源路1065号', platform: '货拉拉-快狗' },
  ].map((told, index, all) => ({
    ...{ sex: 1, provinceId: '广东省', cityId: '深圳市', areaId: '宝安区', birthday: '1986-04-12', income: '9500' },
    ...{ videoPt: '', videoPtId: '' },
    ...told,
    vipid: all.length - index,
  })),
)
export const memberOf = ({ rows }: World, userId: number): Member | undefined =>
  rows(members).find(each => each.userId === userId)

/** What somebody has applied for. */
export interface Application {
  id: number
  userId: number
  /** 0 without a task */
  taskId: number
  /** 1 being filmed at work, 2 a sticker on the car, 3 a video account */
  type: number
  status: TaskReviewStatus
  /** what was told for it */
  told: Record<string, unknown>
}
/** The driver with a rented truck has one of each kind, and in each state. */
export const applications = collection<Application>('id', () => [
  { id: 3, userId: 1003, taskId: 12, type: 1, status: 0, told: { freeTime: '每周六、每周天' } },
  { id: 2, userId: 1003, taskId: 13, type: 2, status: 1, told: { lqType: 1 } },
  { id: 1, userId: 1003, taskId: 14, type: 3, status: 2, told: { videoPt: '抖音', videoPtId: '阿军' } },
])
export const applicationFor = ({ rows }: World, userId: number, taskId: number): Application | undefined =>
  rows(applications).find(each => each.userId === userId && each.taskId === taskId)
