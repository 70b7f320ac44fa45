import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'

const statistics = 'maintenance/pages/index/index'
const figures = (app: TestApp) => app.all('dd').map(({ textContent }) => textContent)
const shortcuts = (app: TestApp) => app.all('.door-tile').map(({ textContent }) => textContent!.trim())

test('each period has its own figures: late and failed ones leave none of the other’s', async () => {
  const app = await openPage(statistics, { as: 'workshop' })
  const today = figures(app)
  expect(today.every(figure => Number(figure) >= 0)).toBe(true)
  const answer = app.hold('GetWorkOrderDaily')
  await app.tap('本月')
  expect(figures(app)).toEqual(['–', '–', '–', '–'])
  await app.tap('今天')
  await answer()
  expect(figures(app)).toEqual(today)
  await app.tap('今天')
  expect(app.sent('GetWorkOrderDaily')).toHaveLength(3)

  app.fail('GetWorkOrderDaily')
  await app.tap('本月')
  expect(figures(app)).toEqual(['–', '–', '–', '–'])
  await app.tap('重新加载')
  expect(Number(figures(app)[0])).toBeGreaterThanOrEqual(Number(today[0]))
  const { strCreateTime, endCreateTime } = app.sent('GetWorkOrderDaily').at(-1)!.body as Record<string, string>
  const lastDay = new Date(new Date().getFullYear(), new Date().getMonth() + 1, 0).getDate()
  expect([strCreateTime!.slice(8), endCreateTime!.slice(8)]).toEqual(['01 00:00:00', `${lastDay} 23:59:59`])
})

test('a role brings its shortcuts, and a tab the workbench in place of the page', async () => {
  const app = await openPage(statistics, { as: 'workshop' })
  expect(shortcuts(app)).toEqual(['服务收款', '工单记录', '客户车辆', '挂账记录'])
  await app.tap('#headerChange')
  await app.tap('施工员')
  expect(shortcuts(app).slice(0, 3)).toEqual(['派工任务', '施工任务', '质检任务'])
  await app.tap('工作台')
  expect(app.route()).toBe('maintenance/pages/home/home')
  await app.tap('统计')
  expect(app.text()).toContain('老板')
})
