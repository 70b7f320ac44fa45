/*
 * Checks which rows the page of specifications shows for a known model, and its message for an
 * unknown one.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

const page = 'chooseCar/pages/carsExtItem/carsExtItem'

test('a 0 is a value; what is unknown is left out', async () => {
  const app = await openPage(`${page}?id=21`) // a light truck's second trim
  const rows = () => app.all('dt').map(each => `${each.textContent} ${each.nextElementSibling?.textContent}`)
  await app.tap('货箱参数')
  expect(rows()).toContain('侧门数(个) 0')
  // The pattern finds the row "液压尾板" as well as any row whose value is a bare "-"; neither may
  // appear.
  expect(rows().filter(row => /液压尾板| -$/.test(row))).toEqual([])
})

test('a model that nobody knows', async () => {
  const app = await openPage(`${page}?id=99999`)
  expect(app.text()).toContain('车型不存在')
})
