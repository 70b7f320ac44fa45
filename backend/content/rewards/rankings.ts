/*
 * Ranks users by approved invitations or by their running streak of check-ins, and tells whoever
 * is signed in how active they were this month. `ranked` counts anew from the rows on each
 * request, so no score is stored that could go stale. The last route keeps a user's reminder
 * setting.
 */
import { byThemselves } from '../asker.ts'
import type { RankedUser } from '$ajax/promoteCenter'
import { users } from '../../catalogue/users.ts'
import { ok, refuse } from '../../replies.ts'
import { content } from '../../routes.ts'
import { today } from '../../time.ts'
import type { World } from '../../world.ts'
import { checkIns, invitations, streakOf } from './rows.ts'

/** for each day on which somebody has come */
const ACTIVE = 100

const ranked = (world: World, count: (userId: number) => number): RankedUser[] =>
  world
    .rows(users)
    .map(({ id, wxavatarUrl, wxnickName }) => ({
      userImg: wxavatarUrl,
      wXnickName: wxnickName,
      recommended: count(id),
    }))
    .filter(({ recommended }) => recommended > 0)
    .sort((one, other) => other.recommended - one.recommended)

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  get('/api/PromoteCenter/GetUserChartsList', world => {
    // Filtered once, outside the count that `ranked` calls for each user; money is 0 while a
    // reward is under review.
    const approved = world.rows(invitations).filter(({ money }) => money > 0)
    return ok(world.page(ranked(world, id => approved.filter(({ userId }) => userId === id).length)))
  })
  get('/api/PromoteCenter/GetUserQdList', world => ok(world.page(ranked(world, id => streakOf(world, id).length))))

  /** Points begin anew each month; whoever asks is there today. */
  signedIn.get('/api/PromoteCenter/GetActiveNum', ({ rows, user }) => {
    const days = rows(checkIns)
      .filter(({ userId }) => userId === user.id)
      .map(({ createTime }) => createTime.slice(0, 10))
      .filter(day => day.slice(0, 7) === today().slice(0, 7))
    // The set keeps today from counting twice: check-ins on two earlier days of the month give
    // 300, with or without one today.
    return ok({ activeNum: ACTIVE * new Set([...days, today()]).size })
  })

  signedIn.post<{ ists: number }>('/api/Circle/SetUserTs', ({ body, user }) => {
    if (!['0', '1'].includes(String(body.ists))) return refuse('提醒状态不正确')
    user.ists = Number(body.ists)
    return ok(1, '设置成功')
  })
})
