import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

const isOn = (of: Element | null) => of?.getAttribute('aria-checked')

test('the reminder is on once the backend has said so', async () => {
  const app = await openPage('perplePromotion/pages/checkInRanking/checkInRanking', { user: 1001 })
  const before = isOn(app.find('.van-switch'))
  app.fail('SetUserTs')
  await app.tap('.van-switch')
  expect(isOn(app.find('.van-switch'))).toBe(before)
  await app.tap('.van-switch')
  expect(isOn(app.find('.van-switch'))).not.toBe(before)
  expect(JSON.parse(localStorage.getItem('user_info')!)).toMatchObject({ ists: before === 'false' })
})
