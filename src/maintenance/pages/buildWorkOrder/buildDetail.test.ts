/*
 * Plays the page on which a workshop order's jobs are started, interrupted, finished and handed to
 * other builders. `jobs` reads the page as one line of text per job, and `tasksOf` reads the same
 * jobs from the backend, so the tests can compare what is shown with what was sent and stored.
 * Several tests lose an answer or let a colleague act first: the page then has to look up how the
 * jobs stand before it reports success or sends a step again.
 */
import { expect, test } from 'vitest'
import { assigned, start } from '#backend/workshop/building/tasks'
import { orders } from '#backend/workshop/orders/orders'
import { openPage, type TestApp } from '#tests/openPage'
import { navigateTo } from '@/runtime'

/** Order 3 has a job in each state. */
const open = (id = 3, as = 'workshop 程亚洲') =>
  openPage(`maintenance/pages/buildWorkOrder/buildDetail?id=${id}`, { as })
const tasksOf = ({ backend }: TestApp, id = 3) => assigned(backend.find(orders, id)!).map(({ task }) => task)
/**
 * Joins title, state and button labels of each job, in page order, so one comparison covers both
 * the state and what may be done in it.
 */
const jobs = (app: TestApp) =>
  app
    .all('.work-sheet__job')
    .map(job =>
      [...job.querySelectorAll('h3, header span, .van-button')].map(({ textContent }) => textContent.trim()).join(' '),
    )

test('each job says how it stands, and offers what can be done by then', async () => {
  const app = await open()
  expect(jobs(app)).toEqual([
    '空调滤芯更换 待施工 重新派工 开工',
    '前刹车片更换 待完工 中断 完工',
    '四轮定位 中断：等待配件 重新派工 开工',
    '补胎 待质检',
    '动平衡 质检通过',
    '雨刮电机更换 质检驳回：雨刮仍有异响 重新派工 开工',
  ])
  expect(app.find('.next')!.textContent).toContain('前刹车片更换')
  expect(app.text()).toMatch(/空调滤芯更换 待施工 空调滤芯 .*四轮定位 中断：等待配件 无配件/)

  // The two gaps skip the jobs that are waiting for or have passed inspection, as no batch step
  // below touches them.
  const [first, running, interrupted, , , refused] = tasksOf(app).map(({ buildId }) => buildId)
  await app.tap('批量开工')
  // The running job is left out: only those that wait, were interrupted or were refused can be
  // started.
  expect(app.sent('StartBuildBatch')[0]!.body).toEqual({ id: [first, interrupted, refused] })
  // A tap right after a step is ignored, as the next test shows, so the pause is needed for the
  // following one to count.
  await app.wait(1500)
  await app.tap('批量中断')
  await app.tap('取消')
  await app.tap('批量中断')
  await app.tap('等待洗车')
  // Exactly one request, as cancelling the first dialog sends nothing. It names four jobs: the
  // three just started and the one that was running before.
  expect(app.sent('BreakBuild').map(({ body }) => body)).toEqual([
    { workId: 3, buildIds: [first, running, interrupted, refused], remark: '等待洗车' },
  ])
  expect(app.text()).toContain('中断：等待洗车')
  expect(app.all('.van-button--disabled').map(({ textContent }) => textContent)).toEqual(['批量中断', '批量完工'])
})

test('a second tap on "开工" doesn’t finish the job', async () => {
  const app = await open()
  await app.tap('开工')
  // After 开工 the button 完工 appears on the same job, so a hasty second tap could finish work that
  // has only begun.
  await app.tap('完工')
  expect([app.sent('StartBuildBatch').length, app.sent('CompleteOrderBatch').length]).toEqual([1, 0])
  await app.wait(1500)
  await app.tap('完工')
  expect(jobs(app)[0]).toBe('空调滤芯更换 待质检')
})

test('a step without an answer is looked for, at once or when the network is back', async () => {
  const app = await open()
  app.fail('StartBuildBatch', 'unanswered')
  await app.tap('开工')
  expect(app.text()).toContain('提交成功')
  expect(jobs(app)[0]).toContain('待完工')
  await app.wait(1500)

  // This time the network is gone as well, so the page can't look at once. It keeps the old state,
  // and only the reconnection shows that the step had worked; it isn't sent again.
  app.fail('CompleteOrderBatch', 'unanswered', 'andGone')
  await app.tap('完工')
  expect(app.text()).toContain('可能已经成功')
  expect(jobs(app)[0]).toContain('待完工')
  await app.reconnect()
  expect(jobs(app)[0]).toContain('待质检')
  expect([app.sent('StartBuildBatch').length, app.sent('CompleteOrderBatch').length]).toEqual([1, 1])
})

test('a step that never arrived goes out again, also when the jobs can’t be looked at', async () => {
  const app = await open()
  app.fail('StartBuildBatch')
  await app.tap('开工')
  expect(app.text()).toContain('可能已经成功')
  await app.wait(1500)
  // The lookup before the repeated step fails too, which must not keep the step from going out a
  // second time.
  app.fail('WorkorderBuildDetail', 500)
  await app.tap('开工')
  expect(jobs(app)[0]).toContain('待完工')
  expect(app.sent('StartBuildBatch')).toHaveLength(2)
})

test('other builders whose answer got lost are on the job, and nobody taps again', async () => {
  const app = await open()
  const { buildId } = tasksOf(app)[0]!
  const choose = async () => {
    // 郭志军 is already chosen, so tapping him takes him off and 程亚洲 alone remains, hence the 1 on
    // the button.
    for (const what of ['重新派工', '郭志军', '程亚洲', '确定(1)']) await app.tap(what)
  }
  app.fail('AgainBuildBatch', 'unanswered')
  await choose()
  expect(app.text()).toContain('提交成功')
  expect(tasksOf(app)[0]).toMatchObject({ buildId, builderUser: '4' })
})

test('a job is handed to others, and not to nobody', async () => {
  const app = await open()
  await app.tap('重新派工')
  const { buildId } = tasksOf(app)[0]!
  const asked = { multiple: 'true', key: String(buildId), defaultSelect: '3', requiredText: '请选择施工人' }
  expect(app.query()).toEqual(asked)
  // Takes off the only builder chosen, so confirming must bring the message and send nothing.
  await app.tap('郭志军')
  await app.tap('确定')
  expect([app.text(), app.sent('AgainBuildBatch')]).toEqual([expect.stringContaining('请选择施工人'), []])
  await app.tap('郭志军')
  await app.tap('程亚洲')
  await app.tap('确定(2)')
  expect(app.sent('AgainBuildBatch')[0]!.body).toMatchObject([{ id: buildId, builderUser: '3,4' }])
  expect(app.find('.work-sheet__job')!.textContent).toContain('郭志军,程亚洲')
})

test('builders reach their job though the phone has ended the app while they were chosen', async () => {
  const app = await open()
  const { buildId } = tasksOf(app)[2]!
  // Opens the selection by its address, without coming from a job: `key` alone has to tell which
  // job the builders are for. No builder is preselected here, so the tap on 郭志军 adds him.
  await navigateTo('maintenance/pages/search/searchUser', { multiple: 'true', key: buildId })
  await app.wait(1)
  await app.tap('郭志军')
  await app.tap('确定')
  expect(app.sent('AgainBuildBatch')[0]!.body).toMatchObject([{ id: buildId, builderUser: '3' }])
})

test('a colleague was quicker: the user hears so, and sees how the job stands', async () => {
  const app = await open()
  const order = app.backend.find(orders, 3)!
  // Starts the first job in the backend while the page still shows it as waiting.
  start([[order, assigned(order).slice(0, 1)]])
  await app.tap('开工')
  expect(app.text()).toContain('【空调滤芯更换】当前不能开工')
  expect(jobs(app)[0]).toBe('空调滤芯更换 待完工 中断 完工')
})

test.each([
  [3, 'maintenance/pages/workOrder/add'],
  [18, 'maintenance/pages/washCarOrder/add'],
  [14, 'maintenance/pages/buildWorkOrder/buildDetail'], // a quick order has no editor
])('the number of order %i leads to %s', async (id, route) => {
  const app = await open(id)
  await app.tap('工单号')
  expect([app.route(), app.query()]).toEqual([route, { id: String(id) }])
})
