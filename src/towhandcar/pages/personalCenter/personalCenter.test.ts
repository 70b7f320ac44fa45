/*
 * Manages a seller's own trucks: taking them off the market, putting them back, editing and
 * deleting. The list on the page is compared with what the backend did, also when it refuses or
 * its answer is lost. The last test feeds touches to a row to find where a push begins to count.
 */
import { expect, test } from 'vitest'
import { trucks } from '#backend/content/trucks/trucks'
import { openPage } from '#tests/openPage'

const PAGE = 'towhandcar/pages/personalCenter/personalCenter?sellerId=1'
const user = 1033
/** the buttons of the row that was opened */
const OPEN = '.panel:not([inert])'

test('a truck leaves the market, comes back, and an edited one is read anew', async () => {
  const app = await openPage(PAGE, { user })
  const names = () => app.all('h3').map(({ textContent }) => textContent)
  await app.tap('在租售')
  const [first, second] = names()
  await app.tap('更多', 1)
  // Each row has its own buttons.
  await app.tap('更多')
  // Closes the second row again. The first one stays open beside it, so the button tapped next
  // belongs to the truck in `first`.
  await app.tap('更多', 1)
  expect(app.all(OPEN)).toHaveLength(1)
  await app.tap(`${OPEN} .red`)
  expect(app.text()).toContain('下架成功！')
  // The next truck moves up once the first has left the list.
  expect(names()[0]).toBe(second)
  await app.tap('下架')
  expect(names()).toContain(first)
  // Its place in this list isn't known beforehand, so it is looked up by name.
  await app.tap('更多', names().indexOf(first!))
  await app.tap(`${OPEN} button`)
  expect(names()).not.toContain(first)

  await app.tap('审核中')
  await app.tap('更多')
  await app.tap(`${OPEN} .accent`)
  expect(app.query()).toMatchObject({ buy_Sell: '0' })
  // Renames the stored truck directly, in place of filling in the form. The new name can appear
  // after going back if the list is read again.
  app.backend.find(trucks, app.query().id)!.carName = '改过的名字'
  await app.back()
  expect(names()[0]).toBe('改过的名字')
  await app.tap('更多')
  await app.tap(`${OPEN} .red`)
  expect(app.text()).toContain('删除成功')
  expect(names()).not.toContain('改过的名字')
})

test('a refusal is told, and the truck stays', async () => {
  const app = await openPage(PAGE, { user })
  const count = app.all('h3').length
  // Empties the backend behind the page's back, so the deletion is refused for a truck that the
  // list still shows.
  app.backend.rows(trucks).splice(0)
  await app.tap('更多')
  await app.tap('删除')
  expect(app.text()).toContain('车源不存在')
  expect(app.all('h3')).toHaveLength(count)
})

test('a truck that was deleted without an answer is not offered to be deleted again', async () => {
  const app = await openPage(PAGE, { user })
  const first = app.find('h3')!.textContent
  // The truck is deleted but the reply is lost, so the page has to find out for itself that the
  // row must go.
  app.fail('DeleteCarByid', 'unanswered')
  await app.tap('更多')
  await app.tap('删除')
  expect(app.all('h3').map(({ textContent }) => textContent)).not.toContain(first)
})

test('a row opens when it is pushed aside, not when the list is scrolled', async () => {
  const app = await openPage(PAGE, { user })
  // Pushes the row from x = 300 to the left by `aside`, or to the right if it is negative, and
  // tells whether it is open afterwards. 35 is too short and 36 enough; 60 aside with 110 down is
  // a scroll. Closing needs the same distance: -20 leaves the row open, -36 shuts it.
  const push = async (aside: number, down = 0) => {
    const row = app.find('.swipe-row')!
    const at = (x: number, y: number) => [{ screenX: x, screenY: y }] as unknown as Touch[]
    row.dispatchEvent(Object.assign(new Event('touchstart'), { touches: at(300, 200) }))
    row.dispatchEvent(Object.assign(new Event('touchmove'), { touches: at(300 - aside, 200 + down) }))
    await app.wait(1)
    return row.classList.contains('open')
  }
  expect(await push(35)).toBe(false)
  expect(await push(60, 110)).toBe(false)
  expect(await push(36)).toBe(true)
  expect(await push(-20)).toBe(true)
  expect(await push(-36)).toBe(false)
})
