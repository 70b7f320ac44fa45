/*
 * Works the workshop's order list with keys, and once with a bare touch. press() takes the place
 * of a mouse: it tabs on until hasFocus() recognises the target and then hits Enter, so a target
 * that Tab can't reach fails the story. The first story writes, cancels and filters an order, the
 * second opens a row and comes back to it, the third closes a menu from outside.
 */
import { expect } from 'vitest'
import { orders } from '../../backend/workshop/orders/orders.ts'
import { STATUS } from '../../src/maintenance/api/codes.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const LIST = 'maintenance/pages/workOrder/workOrder'
const ORDER = 'maintenance/pages/workOrder/add'

/** What has the focus reads this, or bears it as its label. Runs in the browser. */
function hasFocus(what: string): boolean {
  const one = document.activeElement as HTMLElement
  // An open popup can hold the focus itself, and its text starts with that of its first entry, so
  // it would pass for that entry.
  if (one.matches('.van-popup')) return false
  const texts = [one.ariaLabel, one.getAttribute('placeholder'), one.innerText]
  return texts.some(text => text?.trim().startsWith(what))
}

/** Goes on with Tab to what reads this, and presses it: a few steps away at most. */
async function press({ page }: Phone, what: string) {
  // Keys pressed during a slide or under a loading note could go to a page that is about to
  // change.
  await page.locator('.dialog-shield, .overlay-note--loading, .phone--sliding').waitFor({ state: 'hidden' })
  for (let steps = 0; steps < 30; steps++) {
    // Looking comes before moving on, so a target that has the focus already needs no Tab.
    if (await page.evaluate(hasFocus, what)) return page.keyboard.press('Enter')
    await page.keyboard.press('Tab')
  }
  throw new Error(`"${what}" is too far away for the keyboard`)
}

journey(
  'at a desk, without a mouse: an order is written and cancelled, and a filter finds it',
  { as: 'workshop', at: LIST },
  async phone => {
    const { page, backend } = phone
    await phone.sees(/找到\d+条内容/)
    await press(phone, '添加')
    await press(phone, '新建综合单')
    await phone.isAt(ORDER)
    await press(phone, '查找车辆')
    await phone.sees(/找到\d+条内容|粤B/)
    await press(phone, '粤B')
    await phone.isAt(ORDER)
    await press(phone, '接待人员')
    await phone.sees('温晓玲')
    await press(phone, '温晓玲')
    await phone.isAt(ORDER)
    await press(phone, '工时项目')
    await phone.isAt('maintenance/pages/select/manhourinfoList')
    await phone.sees('洗车美容')
    await press(phone, '增加')
    await press(phone, '确定')
    await phone.isAt(ORDER)
    await press(phone, '保存')
    await phone.sees(/单号：GD/)
    // The order just saved has to stand first among the rows for this to be the right one.
    const order = backend.rows(orders)[0]!
    const plate = await page.locator('.car-section strong').innerText()

    await press(phone, '更多操作')
    await page.keyboard.press('Escape')
    await phone.lacks('取消')
    await press(phone, '更多操作')
    await press(phone, '取消')
    await phone.sees('取消确认')
    // No field is looked for: the dialog has to put the focus into its reason by itself.
    await page.keyboard.type('客户改期')
    await press(phone, '确定')
    await phone.isAt(LIST)
    expect(backend.find(orders, order.id)).toMatchObject({ workStatus: STATUS.cancelled })

    await press(phone, '筛选')
    await press(phone, '已取消')
    await press(phone, '确定')
    await page.locator('.record-card', { hasText: plate }).getByText('已取消').first().waitFor()
  },
)

journey(
  'back from a record the keyboard goes on at its row, and the keys that scroll do so',
  { as: 'workshop', at: LIST },
  async phone => {
    const { page } = phone
    const plate = () => page.evaluate(() => document.activeElement!.querySelector('h3')?.textContent)
    const scrolled = () => page.evaluate(() => document.querySelector('.page__scroll')!.scrollTop)
    await phone.sees(/粤B/)
    await page.keyboard.press('PageDown')
    await expect.poll(scrolled).toBeGreaterThan(300)
    const home = () => page.keyboard.press('Home').then(scrolled)
    await expect.poll(home).toBe(0) // rows that are measured on the way may push the top away
    for (let steps = 0; steps < 6; steps++) await page.keyboard.press('Tab')
    const chosen = await plate()
    // Without this check, a focus outside the rows could give undefined here and again at the end,
    // and the two would match.
    expect(chosen).toMatch(/粤B/)
    await page.keyboard.press('Enter')
    await phone.isAt(ORDER)
    await phone.sees(/单号：GD/)
    await phone.back()
    await phone.isAt(LIST)
    await expect.poll(plate).toBe(chosen)
  },
)

journey('a tap beside an open menu closes it, and presses nothing below', { as: 'workshop', at: LIST }, async phone => {
  const { page } = phone
  await phone.sees(/粤B/)
  const card = (await page.locator('.record-card').nth(1).boundingBox())!
  await phone.tap('添加')
  await phone.sees('新建综合单')
  // A raw touch at a point measured before the menu opened, 40 and 20 pixels into the second card;
  // it hits whatever lies on top there.
  await page.touchscreen.tap(card.x + 40, card.y + 20)
  await phone.lacks('新建综合单')
  await phone.tap('添加') // the list is still in front
  await phone.sees('新建综合单')
})
