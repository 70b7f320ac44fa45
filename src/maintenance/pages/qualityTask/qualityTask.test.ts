/*
 * Plays an inspector on one order with three jobs: one waits, one has passed, one was turned down.
 * Jobs are judged singly and then in batches, and after each step the states on the page or the
 * ids sent are compared. The tasks come straight from the backend, which also lets the test set
 * one back to waiting.
 */
import { expect, test } from 'vitest'
import { assigned } from '#backend/workshop/building/tasks'
import { orders } from '#backend/workshop/orders/orders'
import { openPage, type TestApp } from '#tests/openPage'

const tasksOf = ({ backend }: TestApp) => assigned(backend.find(orders, 3)!).map(({ task }) => task)
const states = (app: TestApp) => app.all('.work-sheet__job header span').map(({ textContent }) => textContent)

test('an inspector turns down and passes, one job or all', async () => {
  const app = await openPage('maintenance/pages/qualityTask/qualityTask', { as: 'workshop 质检员' })
  await app.tap('1项待质检')
  expect(states(app)).toEqual(['待质检', '质检通过', '质检驳回：雨刮仍有异响'])
  expect(app.all('.work-sheet__job .van-button').map(({ textContent }) => textContent)).toEqual([
    '驳回',
    '通过',
    '驳回',
  ])

  expect(app.text()).toContain('批量通过时，1项已驳回的项目也会通过')
  await app.tap('驳回')
  // Cancelling sends nothing, which the list of two requests further down confirms.
  await app.tap('取消')
  await app.tap('驳回')
  await app.type('请输入驳回原因', '仍在漏气')
  await app.tap('确定')
  expect(states(app)[0]).toBe('质检驳回：仍在漏气')

  // The page shows the fourth to sixth assigned tasks of the order, so the first three are
  // skipped.
  const [, , , patch, balance, wiper] = tasksOf(app).map(({ buildId }) => buildId)
  // Nothing waits any more, so all can only be turned down.
  expect(app.find('.van-button--disabled')!.textContent).toBe('批量通过')
  await app.tap('批量驳回')
  await app.tap('确定')
  // The batch holds only the job that had passed; the other two were already turned down.
  expect(app.sent('QualityBatch').map(({ body }) => body)).toEqual([
    { id: [patch], qualityStatus: 2, returnReason: '仍在漏气' },
    { id: [balance], qualityStatus: 2, returnReason: '' },
  ])
  expect(states(app)[1]).toBe('质检驳回')

  // What was turned down passes with the others.
  tasksOf(app)[4]!.qualityStatus = 0
  // The job was reset in the backend alone, so the page must come back to learn of it and offer
  // 批量通过 again.
  await app.leaveAndReturn()
  await app.wait(1500)
  await app.tap('批量通过')
  expect(app.sent('QualityBatch').at(-1)!.body).toMatchObject({ id: [patch, balance, wiper], qualityStatus: 1 })
  expect(states(app)).toEqual(['质检通过', '质检通过', '质检通过'])
})
