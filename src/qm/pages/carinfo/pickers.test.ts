import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

const rows = (app: Awaited<ReturnType<typeof openPage>>) => app.all('.picker-page__row').map(row => row.textContent)

test.each([
  ['', 'GetCarInfoXl', /^粤.*汽车-/],
  ['?type=1', 'GetCarInfoAppHC', /黄建军$/],
  ['?type=2', 'GetCarInfoAppYZ', /月租 黄建军$/],
  ['?type=3', 'GetCarInfoAppJC', /周伟$/],
  ['?type=5', 'GetCarInfoXlC', /^粤.*汽车-/],
  ['?type=6', 'GetCarNoBindDevices', /^粤.*汽车-/],
])('the vehicle picker%s lists what %s offers', async (query, call, text) => {
  const app = await openPage(`qm/pages/carinfo/searchCarinfo${query}`, { as: 'fleet' })
  expect(app.sent(`AppCommon/${call}`)).toHaveLength(1)
  expect(rows(app).some(row => text.test(row!))).toBe(true)
})

test('who may not add vehicles or models sees no button for it', async () => {
  for (const page of ['searchCarinfo', 'searchCarNumber', 'searchCarModel']) {
    const app = await openPage(`qm/pages/carinfo/${page}`, { as: '销售' })
    expect(app.find('.van-icon-plus'), page).toBeNull()
  }
})
