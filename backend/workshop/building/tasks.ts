import { must } from '../../replies.ts'
import { now } from '../../time.ts'
import type { World } from '../../world.ts'
import {
  BUILDING,
  COMPLETED,
  isBilled,
  LABOUR,
  mustBe,
  workedOn,
  type Order,
  type OrderLine,
  type Task,
} from '../orders/orders.ts'
import { nextId } from '../numbers.ts'
import { colleagues } from '../people/staff.ts'

export type Assigned = OrderLine & { task: Task }
export const assigned = ({ lines }: Order): Assigned[] => lines.filter((line): line is Assigned => !!line.task)

/** Tasks of an order that are done something with. One that doesn't allow it stops them all. */
export type Work = [order: Order, lines: Assigned[]][]

type Sending = readonly [order: Order, line: OrderLine | undefined, builders: unknown]
/** Sends builders to labour lines, all of them or none. Whoever is on one already isn't disturbed; others begin anew. */
export function dispatch(world: World, wanted: Sending[], at = now()): void {
  const sent = wanted.map(([order, line, builders]) => {
    mustBe(order, workedOn(order), '派工')
    must(line?.type === LABOUR, '该工时项目不存在或已被删除')
    const builderUser = colleagues(world, order.companyId, builders)
    must(builderUser, '请选择施工人')
    return { line, builderUser }
  })
  for (const { line, builderUser } of sent) {
    line.builderUser = builderUser
    if (line.task?.builderUser === builderUser) continue
    line.task = {
      ...{ buildId: line.task?.buildId ?? nextId(world, 'task'), builderUser, sendWorkTime: at },
      ...{ buildStatus: 0, qualityStatus: 0, returnReason: '', qualityUserId: line.task?.qualityUserId ?? '' },
    }
  }
}

function change(
  work: Work,
  what: string,
  allows: (task: Task) => boolean,
  to: Partial<Task>,
  more: readonly number[] = [],
) {
  for (const [order, lines] of work) {
    mustBe(order, [...workedOn(order), ...more], what)
    for (const { projectName, task } of lines) must(allows(task), `【${projectName}】当前不能${what}，请刷新`)
  }
  for (const { task } of work.flatMap(([, lines]) => lines)) Object.assign(task, { returnReason: '' }, to)
}
/** What was interrupted or turned down can begin anew. */
const canStart = ({ buildStatus, qualityStatus }: Task) => [0, 2, 3].includes(buildStatus) || qualityStatus === 2
const isRunning = ({ buildStatus }: Task) => buildStatus === 1
const isFinished = ({ buildStatus }: Task) => buildStatus === 4

/** What is billed stays so. */
function goOnWorking(work: Work) {
  for (const [order] of work) if (!isBilled(order)) order.workStatus = BUILDING
}

export function start(work: Work): void {
  change(work, '开工', canStart, { buildStatus: 1, qualityStatus: 0 })
  goOnWorking(work)
}
export const interrupt = (work: Work, returnReason: string): void =>
  change(work, '中断', isRunning, { buildStatus: 3, returnReason })
export const finishWork = (work: Work): void => change(work, '完工', isRunning, { buildStatus: 4, qualityStatus: 0 })

export const pass = (work: Work, inspector: number): void =>
  change(work, '质检', isFinished, { qualityStatus: 1, qualityUserId: String(inspector) }, [COMPLETED])
/** An order isn't complete any more once something in it is turned down. */
export function reject(work: Work, inspector: number, returnReason: string): void {
  const to = { qualityStatus: 2, qualityUserId: String(inspector), returnReason }
  change(work, '驳回', isFinished, to, [COMPLETED])
  goOnWorking(work)
}
