/*
 * Checks that a cargo is stored once, and as it was meant, when answers get lost, the network goes
 * or the phone ends the app. It covers new cargo, cancelled cargo that goes out again, and changes
 * to a stored one. Each test sets up the failure first, then taps the form, and at the end
 * compares the backend's rows with the requests sent. Failures are used up one request at a time,
 * so their number and order decide which try they hit.
 */
import { expect, test } from 'vitest'
import { cargos } from '#backend/fleet/freight/rows'
import { take } from '#backend/fleet/freight/trips'
import { atWork } from '#tests/atWork'
import { openPage, setOnline, type TestApp } from '#tests/openPage'
import { navigateTo, reLaunch } from '@/runtime'
import { useStore } from '@/store'
import { freightEdit } from '../../components/issuing'

const FORM = 'freight/pages/issue-order/issue-order'
/**
 * Fills in all that the form demands but the freight, which each test types itself. No time is
 * chosen, so the truck is needed now. The first address button is for loading, the second for
 * unloading.
 */
async function fill(app: TestApp) {
  for (const [at, name] of ['福永物流园', '松山湖冷库'].entries()) {
    await app.tap('地址簿', at)
    await app.tap(name)
  }
  await app.tap('整车')
  await app.choose('适用车型', '4.2米')
  await app.tap('不限制')
}

/**
 * New rows stand in front, so the surplus over the earlier count is cut off from the start: with
 * 20 before and 22 now, the first two, the latest one first. The count has to be taken before
 * anything is submitted.
 */
const published = (app: TestApp, before: number) =>
  app.backend
    .rows(cargos)
    .slice(0, app.backend.rows(cargos).length - before)
    .map(({ allPrice, stage }) => [allPrice, stage])

test.each(
  [
    ['暂存', 0],
    ['发布', 10],
  ].flatMap(([button, stage]) =>
    ['unanswered', 'unanswered, gone', 'unanswered, ended', 'never came', 'never came, ended'].map(
      fate => [button, fate, stage] as [string, string, number],
    ),
  ),
)(
  '%s without an answer (%s): it is there as it was meant, once, and the next one is another',
  async (button, fate, stage) => {
    const app = await openPage(FORM, { as: 'freight' })
    const before = app.backend.rows(cargos).length
    await fill(app)
    await app.type('运费', '500')
    // What never came is 'offline' and leaves no row; the others are stored and lose only their
    // answer. In all but the plain case the network stays away until reconnect.
    app.fail(
      'AddAppCargo',
      fate.startsWith('never') ? 'offline' : 'unanswered',
      fate === 'unanswered' ? undefined : 'andGone',
    )
    await app.tap(button)
    // Restarted before the network is back, the app has only what it kept on the phone to go by.
    if (fate.endsWith('ended')) await app.restart()
    await app.reconnect()
    // Only what isn't in the backend needs another tap; a stored cargo has to be found without
    // one.
    if (fate.startsWith('never')) {
      await app.wait(9000)
      await app.tap('再次提交')
    }
    expect(published(app, before)).toEqual([[500, stage]])
    expect(app.route()).toBe('freight/pages/cargo/cargo')

    // The next cargo differs from the first in its freight alone, and must not be taken for the
    // one just looked for.
    await app.back()
    await fill(app)
    await app.type('运费', '650')
    await app.tap('发布')
    expect(published(app, before)).toEqual([
      [650, 10],
      [500, stage],
    ])
  },
)

test('a cargo for tomorrow is found, too, though a driver has it by now', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  const before = app.backend.rows(cargos).length
  await fill(app)
  await app.choose('用车时间')
  await app.type('运费', '500')
  app.fail('AddAppCargo', 'unanswered', 'andGone')
  await app.tap('发布')
  // A driver moves the cargo from stage 10 to 20 before it is looked for, so a search for
  // published ones alone would miss it and lead to a second.
  take(app.backend, app.backend.rows(cargos)[0]!, 1)
  await app.reconnect()
  expect(app.text()).toContain('提交成功')
  expect(published(app, before)).toEqual([[500, 20]])
})

test('a gateway’s own page is no answer: what never came is there to be corrected, and goes out once', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  const before = app.backend.rows(cargos).length
  await fill(app)
  await app.type('运费', '500')
  // An error page doesn't tell whether the cargo was stored. Once it is known not to be there, the
  // form opens again, and only the corrected 650 may go out.
  app.fail('AddAppCargo', 502)
  await app.tap('发布')
  await app.wait(9000)
  await app.tap('继续填写')
  await app.type('运费', '650')
  await app.tap('发布')
  expect(published(app, before)).toEqual([[650, 10]])
})

/* ── a cancelled cargo goes out again ── */

const DETAIL = 'freight/pages/index/detail'
/**
 * Deletes the cancelled cargo and hands its content to the form. A failure or a hold on the
 * deletion has to be set before this is called.
 */
async function republish(app: TestApp, id: number) {
  await navigateTo(DETAIL, { id })
  await app.wait(0)
  await app.tap('重新发布')
  await app.tap('确定')
}

test('it waits for whoever began it, not for a colleague on the same phone', async () => {
  const app = await openPage(FORM, { as: 'freight', prepare: ({ find }) => (find(cargos, 14)!.remark = '第14单') })
  await republish(app, 14)
  const store = useStore()
  // Taken out before the colleague's session overwrites them, as they are needed to switch back
  // below.
  const { user_info, qm_user_info } = store
  const act = async (session: object) => {
    for (const [key, value] of Object.entries(session)) store.save(key as 'user_info', value)
    await reLaunch(FORM)
    await app.wait(0)
  }
  await act(await atWork(app.backend, 'freight 车管', 1005))
  expect(app.text()).not.toContain('第14单')
  // The colleague publishes a cargo of their own in between, and that must not clear the one that
  // is waiting.
  await fill(app)
  await app.type('运费', '300')
  await app.tap('发布')
  expect(app.route()).toBe('freight/pages/cargo/cargo')

  await act({ user_info, qm_user_info })
  expect(app.text()).toContain('第14单')
})

test('nothing of it is lost when the phone ends the app as it is deleted', async () => {
  const app = await openPage(FORM, { as: 'freight', prepare: ({ find }) => (find(cargos, 14)!.remark = '第14单') })
  // The deletion goes through but its answer doesn't, so from here on the content is only on the
  // phone.
  app.fail('AppCargo/Del', 'unanswered', 'andGone')
  await republish(app, 14)
  await app.restart()
  await app.reconnect()
  await reLaunch(FORM)
  await app.wait(0)
  expect(app.backend.find(cargos, 14)).toBeUndefined()
  expect(app.text()).toContain('第14单')
  await app.tap('发布')
  expect(app.backend.rows(cargos)[0]).toMatchObject({ remark: '第14单', stage: 10 })
})

test.each(['never came', 'never came, ended', 'came late', 'never came, a driver has it now'])(
  'the cancelled one never stands beside the one that takes its place (its deletion %s)',
  async fate => {
    const app = await openPage(FORM, { as: 'freight', prepare: ({ find }) => (find(cargos, 14)!.remark = '第14单') })
    const { rows, find, remove } = app.backend
    app.fail('AppCargo/Del')
    await republish(app, 14)
    if (fate.endsWith('ended')) await app.restart()
    // Removed by hand, as if the first request had arrived after all; publishing then finds
    // nothing left to delete.
    if (fate === 'came late') remove(cargos, ({ id }) => id === 14)
    await reLaunch(FORM)
    await app.wait(0)
    const isTaken = fate.includes('driver')
    // The driver comes in after the form has opened, so only a check at 发布 can notice.
    if (isTaken) find(cargos, 14)!.stage = 20
    await app.tap('发布')
    if (isTaken) expect(app.text()).toContain('原货源已接单，不能重新发布')
    const alike = rows(cargos).filter(({ remark }) => remark === '第14单')
    // The lengths have to match as well, so exactly one row bears the remark: the old one if a
    // driver has it, otherwise the new one.
    expect(alike).toMatchObject([isTaken ? { id: 14 } : { stage: 10 }])
  },
)

test('it goes out with one tap, though the second try to delete the cancelled one gets no answer', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  app.fail('AppCargo/Del')
  await republish(app, 14)
  await reLaunch(FORM)
  await app.wait(0)
  // The first failure has left the cancelled cargo in place, so 发布 deletes it again. That works
  // but isn't answered, and still has to lead on to publishing without another tap.
  app.fail('AppCargo/Del', 'unanswered')
  await app.tap('发布')
  expect([app.route(), app.backend.find(cargos, 14)]).toEqual(['freight/pages/cargo/cargo', undefined])
})

test('one that may not be deleted stays where it is; one that is given up is out of the way', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  // While the deletion is held back the cargo gets a driver, so it is refused once let through.
  // The form must then be blank, or the cargo could go out twice.
  const settle = app.hold('AppCargo/Del')
  await republish(app, 13)
  app.backend.find(cargos, 13)!.stage = 20
  await settle()
  await reLaunch(FORM)
  await app.wait(0)
  expect(app.text()).toContain('请选择装货地址')

  await republish(app, 14)
  await app.tap('不再发布')
  await app.tap('不再发布')
  expect(app.text()).toContain('请选择装货地址')
  // Given up means for good: a restart must not bring it back from what the phone has kept.
  await app.restart()
  expect(app.text()).toContain('请选择装货地址')
})

/* ── */

test.each([
  [1, 'the freight', (app: TestApp) => app.type('运费', '900')],
  [
    3,
    'another place',
    async (app: TestApp) => {
      await app.tap('地址簿', 1)
      await app.tap('虎门服装城')
    },
  ],
  [
    2,
    'a share, and then no customer',
    async (app: TestApp) => {
      await app.type('公司分成', '100')
      // Without a customer toSend sends 0 as the company's part and the whole freight as the
      // driver's. The stored cargo has to be recognised by that and not by the 100 typed before.
      await app.tap('清除合作单位')
    },
  ],
])('a changed cargo (%i: %s) whose answer got lost is there, and was sent once', async (id, _, change) => {
  const app = await openPage(FORM, { as: 'freight' })
  await freightEdit({ id })
  await app.wait(0)
  await change(app)
  // Which of the two calls saves a change depends on the cargo, so both are made to fail, and both
  // are counted together below.
  for (const call of ['UpdateCargoInfo', 'updateCargoOrder']) app.fail(call, 'unanswered')
  await app.tap('保存')
  expect(app.text()).toContain('提交成功')
  expect([...app.sent('UpdateCargoInfo'), ...app.sent('updateCargoOrder')]).toHaveLength(1)
})

test('whoever changes the way while a colleague does sends their own, as a whole', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  await freightEdit({ id: 3 })
  await app.wait(0)
  const { cargoRoute } = app.backend.find(cargos, 3)!
  // A colleague adds a stop in between after the form has read the route. Both ends are then
  // changed here, so the two versions clash.
  cargoRoute.splice(1, 0, { ...cargoRoute[0]!, addrType: 2, addrName: '经停点', address: '中途路1号' })
  await app.tap('地址簿', 1)
  await app.tap('松山湖冷库')
  await app.tap('地址簿', 0)
  await app.tap('平湖物流基地')
  await app.tap('保存')
  expect(app.text()).toContain('同事也改了您改过的内容')
  await app.wait(1000)
  // The second save confirms it. The route replaces the colleague's as one piece, so the added
  // stop is gone and not merged in.
  await app.tap('保存')
  const names = app.backend.find(cargos, 3)!.cargoRoute.map(({ addrName }) => addrName)
  expect(names).toEqual(['平湖物流基地', '松山湖冷库'])
})

test('a second try without a network doesn’t throw away the cargo that the first has deleted', async () => {
  const app = await openPage('freight/pages/index/detail?id=13', { as: 'freight' })
  app.fail('AppCargo/Del', 'unanswered', 'andGone')
  // The first round deletes the cargo without hearing of it, and the second has no network. That
  // failure must not be read as if the cargo were still there, or its content would be lost.
  for (const what of ['重新发布', '确定', '重新发布', '确定']) await app.tap(what)
  await app.reconnect()
  await navigateTo(FORM)
  await app.wait(1)
  expect([app.backend.find(cargos, 13), app.text()]).toEqual([
    undefined,
    expect.stringContaining('重新发布已取消的货源'),
  ])
})

test('a truck that is needed now is asked for at the time of the second try, and the first is found all the same', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  const before = app.backend.rows(cargos).length
  await fill(app)
  await app.type('运费', '500')
  app.fail('AddAppCargo', 'unanswered')
  // Three failed searches leave it open whether the first try was stored. After five hours the
  // second is sent with its own time, hour 17 and not 12, and fails. The one row is thus the first
  // try's, and has to be found by the earlier time.
  for (const _ of [1, 2, 3]) app.fail('AppCargo/QueryPageList')
  await app.tap('发布')
  await app.wait(5 * 3_600_000)
  app.fail('AddAppCargo')
  for (const what of ['重新确认', '再次提交']) await app.tap(what)
  const times = app.sent('AddAppCargo').map(({ body }) => (body as { useCarTime: string }).useCarTime.slice(11, 13))
  expect([times, published(app, before), app.route()]).toEqual([['12', '17'], [[500, 10]], 'freight/pages/cargo/cargo'])
})

test('a cargo that was only kept isn’t told as published', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  await fill(app)
  await app.type('运费', '500')
  app.fail('AddAppCargo', 'unanswered')
  // With both searches failing, the form doesn't know that the cargo is already stored as a draft.
  for (const _ of [1, 2]) app.fail('AppCargo/QueryPageList')
  for (const what of ['暂存', '重新确认']) await app.tap(what)
  // Without a network the second try gets no further. The later 发布 then comes upon the draft at
  // stage 0, and has to say that what was changed since isn't submitted.
  setOnline(false)
  await app.tap('再次提交')
  await app.reconnect()
  await app.tap('发布')
  expect(app.text()).toContain('之后的修改还没有提交')
})
