/*
 * Opens the workbench as holders of different jobs and compares the texts on the page with what
 * each may see. Other tests make a named backend call fail, or change the backend's rows before
 * the page opens, and look at what stays on screen. The last ones change the way of taking cars
 * back and end the company binding, and then check the backend's row, the store and the route.
 */
import { expect, test } from 'vitest'
import { settings } from '#backend/fleet/organisation/companies'
import { ADMINISTRATOR, jobs } from '#backend/fleet/organisation/jobs'
import { navigateTo } from '@/runtime'
import { openPage, type TestApp } from '#tests/openPage'
import { useStore } from '@/store'

const home = 'qm/pages/home/home'
const texts = (app: TestApp, selector: string) => app.all(selector).map(({ textContent }) => textContent!.trim())
/**
 * Reads only the first block of tiles. Each text is a count followed by its label, such as "60
 * 全部车辆".
 */
const figures = (app: TestApp) => texts(app, '.door-tiles:first-of-type .door-tile')

test('the manager finds 18 figures, all four groups and all five tabs', async () => {
  const app = await openPage(home, { as: 'fleet' })
  expect(figures(app)).toHaveLength(18)
  expect(figures(app)[0]).toMatch(/^60\s*全部车辆$/)
  expect(texts(app, 'h2')).toEqual(['经营状况', '工具箱', '车管工具台', '财务工作台', '销售工作台'])
  expect(texts(app, '.page-tabs button')).toEqual(['设备', '统计', '工作台', '车辆', '客户'])
  expect(app.find('.page-tabs [aria-current]')!.textContent).toContain('工作台')
})

test('each job finds what it may do, and its own group open', async () => {
  const finance = await openPage(home, { as: '财务' })
  // The leading count is cut off, so this pins which figures are shown and their order, whatever
  // their numbers.
  expect(figures(finance).map(text => text.replace(/^\d+\s*/, ''))).toEqual([
    '全部车辆',
    '已租车辆',
    '未租车辆',
    '全部客户',
    '已租客户',
    '逾期客户',
    '事故车辆',
    '维保车辆',
    '续保车辆',
    '需检车辆',
    'GPS总数',
    '预订车辆',
    '停运车辆',
    '预售车辆',
    '备用车辆',
    '已售车辆',
  ])
  expect(texts(finance, 'h2').slice(1)).toEqual(['工具箱', '财务工作台', '销售工作台'])
  expect(finance.text()).toContain('已收款') // the second row
  expect(finance.text()).not.toMatch(/全部告警|查违章|新增车辆/)
  expect(texts(finance, '.page-tabs button')).toEqual(['设备', '统计', '工作台', '车辆', '客户'])

  const keeper = await openPage(home, { as: '车管' })
  expect(keeper.text()).toContain('车型管理')
  // A tap on the heading of an open group folds it, which takes its entries off the page.
  await keeper.tap('车管工具台')
  expect(keeper.text()).not.toContain('车型管理')
})

test('figures stay while newer ones are fetched, and when none come', async () => {
  const app = await openPage(home, { as: 'fleet' })
  const before = figures(app)
  // The fetch on returning fails, so the figures compared below can only be those kept from the
  // first visit.
  app.fail('GetAPPReportManage')
  await app.leaveAndReturn()
  expect(figures(app)).toEqual(before)

  const late = await openPage(home, {
    as: 'fleet',
    // Setting the length to 0 empties the job's own list of rights in place, before the page
    // opens.
    prepare: ({ rows }) => void (rows(jobs).find(({ id }) => id === ADMINISTRATOR)!.rights.length = 0),
  })
  expect(late.text()).toContain('暂无可用功能')
})

test('the way of taking cars back changes after a question, and a failure frees the switch', async () => {
  const app = await openPage(home, { as: 'fleet' })
  await app.tap('菜单')
  app.fail('APPCompanySett/Sett')
  await app.tap('简化流程')
  await app.tap('确定')
  // `flow.simple` is set only once the save has succeeded, so the old way is still named after the
  // failure.
  expect(app.text()).toContain('标准流程')
  app.find('.van-switch')!.click()
  await app.tap('简化流程')
  expect(app.text()).toContain('是否关闭标准流程，启用简化流程')
  await app.tap('确定')
  expect(app.text()).not.toContain('是否关闭')
  expect(app.text()).toContain('简化流程')
  expect(app.backend.find(settings, 1)!.dicValue).toBe('2')
})

test.each([
  [1, '是否关闭简化流程，启用标准流程'],
  [2, '是否启用简化流程'], // nobody tells: it can be changed all the same
])('a way of taking cars back that couldn’t be read %i times is read before it changes', async (times, question) => {
  const app = await openPage('qm/pages/notice/notice', {
    as: 'fleet',
    prepare: world => (world.find(settings, 1)!.dicValue = '2'),
  })
  // One failure is used up by the read when the page shows, the second by the read before the
  // question. With 1 the second read finds '2', the simple way; with 2 the question can't name a
  // present way.
  for (let time = 0; time < times; time++) app.fail('APPCompanySett/GetList')
  await navigateTo(home)
  await app.wait(1)
  await app.tap('菜单')
  await app.tap('简化流程')
  expect(app.text()).toContain(question)
})

test('unbinding ends the session at once and leaves no right', async () => {
  const app = await openPage(home, { as: 'freight' })
  await app.tap('菜单')
  await app.tap('解除绑定')
  await app.tap('确定')
  const { qm_user_info, hy_user_info, qm_auth_button, user_info, signedIn } = useStore()
  expect([qm_user_info, hy_user_info, qm_auth_button]).toEqual([{}, {}, []])
  // Only the binding is emptied; the user stays signed in, and the company entry leads to the
  // binding page again.
  expect([user_info.accountBinding, signedIn]).toEqual(['', true])
  expect(app.route()).toBe('pages/my/my_center')
  await app.tap('Qormi管车-企业端')
  expect(app.route()).toBe('qm/pages/company/binding')
})
