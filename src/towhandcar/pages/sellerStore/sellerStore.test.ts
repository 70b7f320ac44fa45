/*
 * Opens the store of seller 3 with two prepared trucks, checks its address, count and prices, and
 * follows one truck to its details.
 */
import { expect, test } from 'vitest'
import { sellers } from '#backend/content/trucks/sellers'
import { isForSale, trucks } from '#backend/content/trucks/trucks'
import { openPage } from '#tests/openPage'

const address = 'towhandcar/pages/sellerStore/sellerStore?id=3'

test('a store shows who sells, and what is for sale there', async () => {
  const app = await openPage(address, {
    prepare({ rows, find }) {
      // With shopAddr empty, the address has to come from sellerAddr.
      Object.assign(find(sellers, 3)!, { shopAddr: '', sellerAddr: '广东省 深圳市 宝安区 ', companyName: '' })
      const own = rows(trucks).filter(truck => truck.sellerId === 3 && isForSale(truck))
      // Takes the third truck and those after it off sale, so the count must be 2.
      for (const truck of own.slice(2)) truck.isShelves = 1
      Object.assign(own[0]!, { carName: '青骓小卡', salesType: 0, isInstalments: false, fullPayment: 6.8 })
      Object.assign(own[1]!, { carName: '凌驮冷藏', salesType: 1, monthlyRent: 4200 })
    },
  })
  // The pattern after this also forbids an instalment label between the two trucks, as the first
  // has isInstalments false.
  expect(app.text()).toContain('门店位置：广东省 深圳市 宝安区')
  expect(app.text()).toMatch(
    /在售 2 辆.*急售 青骓小卡(?!.*可分期付.*凌驮冷藏).*6.8万.*转租 凌驮冷藏.*可分期付 4200元\/月/,
  )
  await app.tap('凌驮冷藏')
  expect(app.route()).toBe('towhandcar/pages/carDetails/carDetails')
})
