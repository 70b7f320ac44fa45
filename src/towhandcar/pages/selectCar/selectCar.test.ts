/*
 * Opens the series list above the home page, picks a series that is out of production and reads
 * what is left for the page on top afterwards.
 */
import { expect, test } from 'vitest'
import { series } from '#backend/catalogue/cars'
import { openPage } from '#tests/openPage'
import { topPage } from '@/runtime/livePages'
import { navigateTo } from '@/runtime'

test('a series hands back its id and the name that it is listed under, whether it is sold or not', async () => {
  const app = await openPage('pages/home/home', {
    prepare({ find }) {
      Object.assign(find(series, 1)!, { stopProduction: 1, categoryName: '旧款E5', minCompanyPrice: 0 })
    },
  })
  await navigateTo('towhandcar/pages/selectCar/selectCar', { id: 1 })
  await app.wait(1)
  expect(app.text()).not.toContain('旧款E5')
  await app.tap('未售/停售')
  await app.tap('旧款E5')
  // The entries are compared as a list, so their order counts too, and the id must be a number.
  expect([...topPage.value!.waiting]).toEqual([
    ['seriesId', 1],
    ['seriesName', '旧款E5'],
  ])
})
