/*
 * Runs the daily check-in and the list of tasks, both of which pay into the ledger through `book`.
 * A check-in pays points at once and money when it completes a week. Tasks have no claim of their
 * own: asking for the list is what pays for those that are done.
 */
import { byThemselves } from '../asker.ts'
import type { PromoteTask } from '$ajax/my'
import { ok, refuse } from '../../replies.ts'
import { content } from '../../routes.ts'
import { now } from '../../time.ts'
import type { World } from '../../world.ts'
import { book, CHECK_IN, entriesOf } from './ledger.ts'
import { checkIns, hasCheckedIn, weekOf } from './rows.ts'
import { tasks } from './tasks.ts'

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  signedIn.get('/api/PromoteCenter/GetSinginkInfo', world =>
    ok(
      weekOf(world, world.user.id)
        .map(({ createTime }) => ({ createTime }))
        .reverse(),
    ),
  )
  signedIn.get('/api/PromoteCenter/Singin', world => {
    const { id: userId } = world.user
    if (hasCheckedIn(world, userId)) return refuse('今天已签到！')
    // Today's row has to be added before `weekOf` is asked again: six earlier days and this one
    // make the 7 that earn the extra.
    world.add(checkIns, id => ({ id, userId, createTime: now() }))
    book(world, userId, { of: 'points', amount: CHECK_IN.points, remarks: '每日签到' })
    if (weekOf(world, userId).length === 7)
      book(world, userId, { of: 'money', amount: CHECK_IN.week, remarks: '连续签到7天奖励' })
    return ok(1, '签到成功')
  })

  get('/api/PromoteCenter/getTaskList', world => {
    const { user } = world
    // Guests get the list as well, but nothing is booked for them and `completion` is 0.
    if (user) rewardDone(world, user.id)
    return ok(
      tasks.map(({ count, times: num, points: _points, ...task }): PromoteTask => {
        return { ...task, num, completion: user ? count(world, user.id) : 0, remake: task.taskexplain }
      }),
    )
  })
})

/** Points for a task are booked once, as soon as the list finds it done. */
function rewardDone(world: World, userId: number) {
  // The task's name, kept as the entry's remark, is the only sign that it has been paid. Renaming
  // a task would pay everyone for it again.
  const had = new Set(entriesOf(world, userId, 'points').map(({ remarks }) => remarks))
  for (const { taskName, points, count, times } of tasks)
    if (points && !had.has(taskName) && count(world, userId) >= times)
      book(world, userId, { of: 'points', amount: points, remarks: taskName })
}
