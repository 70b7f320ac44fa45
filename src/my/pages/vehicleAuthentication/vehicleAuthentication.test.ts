/*
 * Files, corrects and withdraws a member's vehicle record through the page, and compares the
 * screen with the `carOwners` rows. User 1001 starts with record 1 on file, user 1004 is the one
 * who files a first record. Several tests delay, refuse or lose an answer with `hold` and `fail`,
 * since page and backend may then disagree on whether a request got through. What the page does
 * next must neither file twice nor report a wrong outcome.
 */
import { expect, test } from 'vitest'
import { carOwners } from '#backend/content/my'
import { openPage, type TestApp } from '#tests/openPage'
import { device, navigateTo } from '@/runtime'

const PAGE = 'my/pages/vehicleAuthentication/vehicleAuthentication'

test('another brand takes its series along, the same brand doesn’t', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  // The link fields stand in the order brand, series, plate, so index 1 is the series.
  const series = () => app.all('.link-field')[1]!.textContent
  const before = series()
  await app.tap('品牌')
  await app.tap('青骓汽车')
  expect(series()).toBe(before)
  await app.tap('品牌')
  await app.tap('凌驮汽车')
  // A series belongs to its brand, so a different brand empties the field, and filing is refused
  // until a series is picked again.
  expect(series()).toBe('请选择')
  await app.tap('重新提交')
  expect(app.text()).toContain('请选择车系')
})

test('without an answer to what is on record nothing can be filed over it; a second tap files nothing more', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  app.fail('GetCarOwnersByUId')
  await navigateTo(PAGE)
  await app.wait(1)
  // While the record is unknown neither button may show: a member with a record could otherwise
  // file a new one over it.
  expect(app.text()).not.toMatch(/提交审核|重新提交/)
  await app.tap('重新加载')
  // The answer is held back so that the second tap falls while the first request is still under
  // way.
  const answer = app.hold('AddCarOwnerInfo')
  await app.tap('重新提交')
  await app.tap('.van-button--primary')
  await answer()
  // One request only, and with the id of the existing record, so it's an update.
  expect(app.sent('AddCarOwnerInfo').map(sent => sent.body)).toEqual([expect.objectContaining({ id: 1 })])
})

test('a brand that was picked before the record was there is taken all the same', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  // The record arrives after the brand was picked. The picked brand wins, the record's series is
  // dropped because it belongs to another brand, and the plate still comes from the record.
  const record = app.hold('GetCarOwnersByUId')
  await navigateTo(PAGE)
  await navigateTo('chooseCar/pages/moreBrand/moreBrand')
  await app.wait(1)
  await app.tap('凌驮汽车')
  await record()
  expect(app.all('.link-field').map(field => field.textContent)).toEqual(['凌驮汽车', '请选择', '粤BD12345'])
})

/**
 * Presses one key of the plate keypad per character; the keypad must be closed with 完成 before
 * anything else is tapped.
 */
async function type(app: TestApp, plate: string) {
  await app.tap('车牌号码')
  for (const key of plate) await app.tap(key)
  await app.tap('完成')
}

test.each(['at once', 'once the network is back'])(
  'a record whose answer got lost is found %s, and can be corrected then',
  async when => {
    const app = await openPage('pages/home/home', { user: 1004, holdBack: true })
    await navigateTo(PAGE)
    await app.wait(1)
    await app.tap('品牌')
    await app.tap('青骓汽车')
    await app.tap('车系')
    await app.tap('.price-row')
    await type(app, '粤B12345')
    // Stands in for the phone's permission question and file picker, so each tap on an add button
    // yields a picture at once.
    device.permission = async () => true
    device.pickFiles = async () => [new File(['x'], 'paper.jpg', { type: 'image/jpeg' })]
    for (let papers = 0; papers < 3; papers++) await app.tap('.media-field__add')
    // With `unanswered` the backend stores the record and only the reply is lost; `andGone` also
    // keeps the network away until `reconnect`.
    app.fail('AddCarOwnerInfo', 'unanswered', when === 'at once' ? undefined : 'andGone')
    await app.tap('提交审核')
    await app.reconnect()
    const own = () => app.backend.rows(carOwners).filter(({ userId }) => userId === 1004)
    expect([app.route(), own()]).toMatchObject(['pages/my/my_center', [{ licenseNumber: '粤B12345' }]])

    await navigateTo(PAGE)
    await app.wait(1)
    await app.tap('车牌号码')
    // Picks box 7 directly, so the 8 replaces the final 5: 粤B12345 becomes 粤B12348, still in a
    // single row.
    await app.tap('第7位')
    await app.tap('8')
    await app.tap('完成')
    await app.tap('重新提交')
    expect(own()).toMatchObject([{ licenseNumber: '粤B12348' }])
  },
)

test.each(['refused', 'approved'])(
  'one that was %s goes to the review again as it is, and isn’t taken for there',
  async was => {
    const app = await openPage(PAGE, {
      user: 1001,
      holdBack: true,
      // An `audit` of -1 is refused, 1 is approved, and filing again sets it to 0.
      prepare: ({ find }) => void (find(carOwners, 1)!.audit = was === 'refused' ? -1 : 1),
    })
    const state = () => app.backend.find(carOwners, 1)!.audit
    app.fail('AddCarOwnerInfo')
    await app.tap('重新提交')
    // Leaves the page time to look for the record. One is there, but its `audit` hasn't changed,
    // so it must not count as proof that the request arrived.
    await app.wait(9000)
    expect([app.text(), state()]).toEqual([expect.stringContaining('没有查到记录'), was === 'refused' ? -1 : 1])
    app.fail('AddCarOwnerInfo', 'unanswered')
    await app.tap('再次提交')
    expect([app.text(), state()]).toEqual([expect.stringContaining('提交成功'), 0])
    // The refused request and the resent one; the lost answer of the second is settled by looking,
    // not by a third request.
    expect(app.sent('AddCarOwnerInfo')).toHaveLength(2)
  },
)

test('a record that was withdrawn without an answer is gone, and nobody is told that it failed', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  app.fail('CancellationCarOwnersById', 'unanswered', 'andGone')
  await app.tap('注销认证')
  await app.tap('确定')
  expect(app.text()).toContain('可能已经成功')
  await app.reconnect()
  // The record is already gone by now, so this second withdrawal finds nothing to withdraw and
  // must still end as a success.
  await app.tap('注销认证')
  await app.tap('确定')
  expect([app.route(), app.text()]).toEqual(['pages/my/my_center', expect.stringContaining('注销成功')])
})

test('a first record that is taken up again after the app has ended hears of no colleague', async () => {
  const app = await openPage(PAGE, { user: 1004 })
  for (const what of ['品牌', '青骓汽车', '车系', '.price-row']) await app.tap(what)
  await app.restart()
  expect(app.text()).toContain('青骓汽车')
  // There was no record before, so nothing can have been changed by somebody else in the meantime.
  expect(app.text()).not.toMatch(/同事|已被更新/)
})
