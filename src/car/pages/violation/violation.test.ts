/*
 * Looks up traffic fines on the violation page, against a test backend whose records, answers and
 * failures the tests can change. Most of the checks guard one distinction: that there are no fines
 * may be said only after a lookup that succeeded, not after one that was refused or failed.
 */
import { expect, test } from 'vitest'
import { cars } from '#backend/fleet/vehicles/cars'
import { violations } from '#backend/fleet/vehicles/records'
import { setCarrier } from '@/runtime/transport'
import { openPage, type TestApp } from '#tests/openPage'

const PAGE = 'car/pages/violation/violation'
async function search(app: TestApp, plate: string) {
  await app.type('车牌信息', plate)
  await app.type('车架号', 'A00001')
  await app.type('发动机号', 'B00001')
  await app.tap('查询')
}

test('a plate typed in small letters has its fines, their sums, and a place among what was looked up', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  await app.type('车牌信息', 'd123')
  await app.tap('查询')
  expect(app.text()).toContain('请输入车牌号')
  await search(app, 'd12345')
  // The first request already carries the full plate, so the short "d123" was stopped before
  // anything was sent. The letters go out as typed; the history shows them as capitals.
  expect(app.sent('QueryViolation')[0]!.body).toMatchObject({ carNumber: '粤Bd12345', carCode: 'A00001' })
  expect(app.find('.totals')!.textContent).toBe('未处理3累计罚款550累计扣分9')

  await app.tap('历史查询记录')
  expect(app.text()).toContain('粤BD12345')
  expect(app.sent('GetViolationList')).toHaveLength(1)
})

test("a fleet's vehicle has the fines that its fleet knows, until they are paid", async () => {
  let open = 0
  const app = await openPage(PAGE, {
    user: 1002,
    prepare({ rows, find }) {
      // At least one open record must exist, or the destructuring throws.
      const { carId } = rows(violations).find(({ isCL }) => isCL === '0')!
      // The frame number merely ends in a00001, in small letters, and the engine number is empty,
      // yet the search with A00001 and B00001 has to find this vehicle.
      Object.assign(find(cars, carId)!, { carNumber: '粤B90001', frameNumber: 'lzva00001', engineNumber: '' })
      open = rows(violations).filter(row => row.carId === carId && row.isCL === '0').length
    },
  })
  await search(app, '90001')
  expect(app.find('.totals')!.textContent).toContain(`未处理${open}`)
  await search(app, '99999')
  expect(app.text()).toContain('暂无违章记录')
})

test('a lookup that brings no list says so, and what was found before stays', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  await search(app, 'D12345')
  // setCarrier returns the carrier that it replaces, which is put back after the one tap.
  const before = setCarrier(async () => new Response(JSON.stringify({ res: true, msg: '查询繁忙', data: null })))
  await app.tap('查询')
  setCarrier(before)
  expect(app.text()).toContain('查询繁忙')
  expect(app.find('.totals')!.textContent).toContain('未处理3')
})

test('a refused lookup never reads as if there were no fines', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  await search(app, 'D12345')
  const answer = async (reply: object) => {
    const before = setCarrier(async () => Response.json(reply))
    await app.tap('查询')
    setCarrier(before)
    return app.text()
  }
  // The empty list alone would look like a truck without fines; res: false has to outweigh it. The
  // next reply has no res at all, and there the empty list does count.
  const refused = await answer({ res: false, msg: '车架号不符', data: [] })
  expect([refused.includes('车架号不符'), refused.includes('暂无违章记录')]).toEqual([true, false])
  expect(await answer({ data: [] })).toContain('暂无违章记录')
})

test('after a lookup that failed, the page neither says that there are no fines nor shows another truck’s', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  app.fail('QueryViolation')
  await search(app, 'D12345')
  expect(app.text()).not.toContain('暂无记录')
  // The failure holds for one request only, so the same search now succeeds.
  await app.tap('查询')
  expect(app.find('.totals')).toBeTruthy()
  app.fail('QueryViolation')
  await search(app, '99999')
  // The totals of D12345 must not remain under the plate 99999.
  expect(app.find('.totals')).toBeNull()
  expect(app.text()).toContain('没有查到结果')
  await app.tap('查询')
  expect(app.text()).toContain('暂无记录')
})

test('guests sign in first', async () => {
  const app = await openPage(PAGE)
  await search(app, 'D12345')
  expect(app.route()).toBe('pages/user/login_page')
  expect(app.sent('QueryViolation')).toEqual([])
})
