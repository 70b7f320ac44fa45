import { expect, test } from 'vitest'
import { claims, offerings } from '#backend/content/stations/rows'
import { openPage, type TestApp } from '#tests/openPage'
import { navigateTo } from '@/runtime'

const claimed = ({ backend }: TestApp) =>
  backend
    .rows(claims)
    .flatMap(({ userId, postHouseId, used, offeringId }) =>
      userId === 1004 && postHouseId === 3 && !used ? [offeringId] : [],
    )
const page = (name: string) => `driverStation/pages/${name}/${name}`

test('an item that was claimed on its own page isn’t offered again back at the station', async () => {
  const app = await openPage(`${page('stationDetail')}?id=1`, { user: 1001 })
  await app.tap('领取礼品')
  const open = () => app.all('[role=checkbox]:not([disabled])').map(item => item.textContent)
  expect(open().join()).toContain('胎压检测与补气')
  await app.back()
  await app.tap('胎压检测与补气')
  await app.tap('领取')
  await app.type('车牌号', 'D12345')
  app.fail('InsertHEvaluateRecord', 'unanswered')
  await app.tap('确定领取')
  expect([app.route(), app.sent('InsertHEvaluateRecord').length]).toEqual([page('receiveRecord'), 1])
  await app.back()
  await app.tap('领取礼品')
  expect(open().join()).not.toContain('胎压检测与补气')
})

test('an item that was withdrawn before its claim arrived isn’t told as claimed', async () => {
  const app = await openPage(`${page('goodsDetail')}?id=1`, { user: 1004 })
  await app.tap('领取')
  await app.type('车牌号', 'D12345')
  await app.tap('选择驿站')
  await app.tap('.station-field__row')
  app.backend.rows(offerings).splice(0)
  app.fail('InsertHEvaluateRecord')
  await app.tap('确定领取')
  expect(app.route()).toBe(page('goodsDetail'))
  await app.wait(9000)
  expect(app.text()).toContain('没有查到记录')
})

test('who chooses an item that has just been withdrawn hears that, and not that they have had it', async () => {
  const app = await openPage(`${page('goodsDetail')}?id=1`, { user: 1004 })
  await app.tap('领取')
  await app.type('车牌号', 'D12345')
  await app.tap('选择驿站')
  app.backend.rows(offerings).splice(0)
  await app.tap('.station-field__row')
  expect(app.text()).not.toContain('今日已领取')
  await app.tap('确定领取')
  expect(app.text()).toContain('该服务项目已下架')
})

test('a step back at the question about other items writes nothing off', async () => {
  const app = await openPage(page('receiveRecord'), { user: 1001 })
  await app.tap('[role=checkbox]', 1)
  await app.tap('去核销', 3)
  expect(app.text()).toContain('是否一起核销？？')
  await app.back()
  expect(app.text()).not.toContain('是否一起核销？？')
  expect(app.route()).toBe(page('receiveRecord'))
  expect(app.all('[role=checkbox][aria-checked=true]')).toHaveLength(1)
  await app.tap('去核销', 3)
  await app.tap('否')
  expect(app.query().idList).toMatch(/^\d+$/)
})

test('who hears that a claim isn’t there can claim something else instead', async () => {
  const app = await openPage(`${page('stationDetail')}?id=3`, { user: 1004 })
  await app.tap('领取礼品')
  await app.tap('[role=checkbox]:not([disabled])')
  app.fail('InsertHEvaluateRecord2')
  await app.tap('确定领取(1)')
  await app.wait(9000)
  expect(app.text()).toContain('没有查到记录')
  await app.tap('继续填写')
  await app.tap('[role=checkbox][aria-checked=true]')
  await app.tap('[role=checkbox]:not([disabled])', 1)
  await app.tap('确定领取(1)')
  expect(app.route()).toBe(page('receiveRecord'))
  const offered = app.backend.rows(offerings).filter(({ postHouseId }) => postHouseId === 3)
  expect(claimed(app)).toEqual([offered[1]!.id])
})

test('a look that fails doesn’t say that a claim isn’t there', async () => {
  const app = await openPage(`${page('stationDetail')}?id=3`, { user: 1004 })
  await app.tap('领取礼品')
  await app.tap('[role=checkbox]:not([disabled])')
  app.fail('InsertHEvaluateRecord2', 'unanswered')
  app.fail('ServiceItemsLoad', 500)
  await app.tap('确定领取(1)')
  await app.wait(9000)
  expect(app.text()).toMatch(/请点“重新确认”(?![^]*没有查到)/)
  await app.tap('重新确认')
  expect([app.route(), claimed(app).length]).toEqual([page('receiveRecord'), 1])
})

test.each(['at once', 'once the network is back', 'when the app opens again'])(
  'a claim that arrived without an answer is there once and leads on like any other %s; so does the next one',
  async when => {
    const app = await openPage(`${page('stationDetail')}?id=3`, { user: 1004 })
    await app.tap('领取礼品')
    await app.tap('[role=checkbox]:not([disabled])')
    app.fail('InsertHEvaluateRecord2', 'unanswered', when === 'at once' ? undefined : 'andGone')
    await app.tap('确定领取(1)')
    if (when !== 'at once')
      expect([app.text(), app.find('[role=checkbox]:not([disabled])')]).toEqual([
        expect.stringContaining('可能已经成功'),
        null,
      ])
    if (when === 'when the app opens again') await app.restart()
    await app.reconnect()
    expect([app.route(), claimed(app).length]).toEqual([page('receiveRecord'), 1])
    expect(app.text()).toContain('领取成功')
    await navigateTo(page('stationDetail'), { id: 3 })
    await app.wait(1)
    await app.tap('领取礼品')
    await app.tap('[role=checkbox]:not([disabled])')
    await app.tap('确定领取(1)')
    expect([app.route(), claimed(app).length]).toEqual([page('receiveRecord'), 2])
  },
)

test.each([
  ['stationDetail', { id: 3 }, '领取礼品'],
  ['goodsDetail', { id: 1, fromStationDetail: '{"postHouseId":3}' }, '领取'],
] as const)(
  'what was only ticked or filled in by the page isn’t left over from one visit to the next (%s)',
  async (name, query, button) => {
    const app = await openPage('pages/home/home', { user: 1004 })
    const open = async () => {
      await navigateTo(page(name), query)
      await app.wait(1)
      await app.tap(button)
    }
    await open()
    if (name === 'stationDetail') await app.tap('[role=checkbox]:not([disabled])')
    await app.back()
    await app.back()
    await open()
    expect([app.all('[role=checkbox][aria-checked=true]'), app.text().includes('接着上次')]).toEqual([[], false])
  },
)

test('a link names a claim, and only what the backend tells of it can be commented on', async () => {
  const app = await openPage(page('receiveRecord'), { user: 1001 })
  const used = app.backend.rows(claims).find(({ userId, used }) => userId === 1001 && used)!
  const forged = { id: used.id, postHouseId: 7, serviceItemsId: 9, postHouseName: '别的驿站' }
  await navigateTo(page('addComment'), { receiveDetail: JSON.stringify(forged) })
  await app.wait(1)
  expect(app.text()).not.toContain('别的驿站')
  await app.tap('.van-rate__item', 3)
  await app.type('说说服务怎么样', '很快')
  await app.tap('提交')
  expect(app.sent('HEvaluateRecord/Add')[0]!.body).toMatchObject({
    ReceivingRecordId: used.id,
    postHouseId: used.postHouseId,
    serviceItemsId: used.serviceItemsId,
  })
})
