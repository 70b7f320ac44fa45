/*
 * Lists the tasks that drivers can do, each with a function that counts from the stored rows how
 * often a user has done it. Progress is not kept anywhere itself, so it follows at once when an
 * invitation, an application or a car changes its state. The form routes also look into this list,
 * to check that a task leads to the form that was sent.
 */
import { users } from '../../catalogue/users.ts'
import type { World } from '../../world.ts'
import { posts } from '../circleRows.ts'
import { carOwners } from '../my.ts'
import { applicationFor, memberOf } from './members.ts'
import { hasCheckedIn, invitations } from './rows.ts'

/** How often a member has done something, counted from what is there. */
type Count = (world: World, userId: number) => number
const own =
  (userId: number) =>
  (row: { userId: number }): boolean =>
    row.userId === userId

/**
 * Gives 1 when all three are filled in, otherwise 0; an unknown user has none of them and gets 0
 * too.
 */
const told: Count = ({ find }, userId) => {
  const { wxnickName, wxavatarUrl, cityId } = find(users, userId) ?? {}
  return Number(!!(wxnickName && wxavatarUrl && cityId))
}
const cars: Count = ({ rows }, userId) =>
  rows(carOwners)
    .filter(own(userId))
    .filter(({ audit }) => audit === 1).length
const posted: Count = ({ rows }, userId) => rows(posts).filter(({ createUserId }) => createUserId === userId).length
/**
 * An invitation under review has money 0 and is left out: the first demo user has brought two
 * friends and counts 1 of 2.
 */
const friends: Count = ({ rows }, userId) =>
  rows(invitations)
    .filter(own(userId))
    .filter(({ money }) => money > 0).length
const filledIn: Count = (world, userId) => Number(!!memberOf(world, userId))
/**
 * Looks at today alone, so the task is open again the next day.
 */
const cameToday: Count = (world, userId) => Number(hasCheckedIn(world, userId))

export interface Task {
  taskId: number
  taskName: string
  taskexplain: string
  /** 1 = also listed in my centre */
  taskType: 1 | 2
  /**
   * For forms, `leadsTo` searches this for a slash, the form's name and a question mark; without
   * that pattern, applications under the task are refused.
   */
  taskUrl: string
  count: Count
  /** earned by doing it so often; some can be done any number of times */
  times: number
  points?: number
}
const task = (
  [taskId, taskName, taskexplain, taskType, taskUrl]: [number, string, string, 1 | 2, string],
  count: Count,
  times = 1,
  points?: number,
): Task => ({ taskId, taskName, taskexplain, taskType, taskUrl, count, times, points })

const FORMS = '/perplePromotion/pages/egistrationInformation'
/** Done once staff say so. */
const applying = (taskId: number, name: string, explained: string, form: string): Task =>
  task([taskId, name, explained, 2, `${FORMS}/${form}?TaskId=${taskId}`], (world, userId) =>
    Number(applicationFor(world, userId, taskId)?.status === 3),
  )

/**
 * Found by `taskId`, not by position. Tasks 2, 15 and 6 share one count, so a single approved
 * invitation moves all three; 15 has no number at which it is finished.
 */
export const tasks: Task[] = [
  task([9, '完善个人资料', '填好昵称、头像和城市，领10积分', 1, '/my/pages/myInfo/myInfo'], told, 1, 10),
  task(
    [8, '认证爱车', '通过车主认证，领100积分', 1, '/my/pages/vehicleAuthentication/vehicleAuthentication'],
    cars,
    1,
    100,
  ),
  task([1, '每日签到', '连续签到七天，领现金红包', 1, '/perplePromotion/pages/luckyDraw/luckyDraw'], cameToday),
  task([2, '邀请注册', '邀请2位好友注册，各得5元', 2, '/perplePromotion/pages/invite/invite'], friends, 2),
  task([15, '晒邀请海报', '好友扫码注册，双方都领现金', 2, '/perplePromotion/pages/share/share'], friends, Infinity),
  task([3, '发布动态', '在司机圈发布5条动态，领20积分', 2, '/circle/pages/dyna_create/dyna_create'], posted, 5, 20),
  task([6, '邀请好友', '好友注册成功，你得现金', 2, 'sharePopup'], friends, 2),
  task([11, '完善会员信息', '填写会员信息，领2元现金', 1, `${FORMS}/userInfo?TaskId=11&TaskId2=14`], filledIn),
  applying(12, '跟车拍摄', '深圳司机报名跟车拍摄，领20元现金', 'carFollowingShooting'),
  applying(13, '贴车贴', '给爱车贴上车贴，领10元现金', 'carSticker'),
  applying(14, '登记视频账号', '有短视频账号的司机，领3元现金', 'userInfo'),
]
