/*
 * Takes drivers through charging and paying, and checks the money on the screen against the
 * backend's rows. The first walk changes the live charge row to make time pass, so each change has
 * to come after the page has made or stopped the charge. The second lets a payment arrive but
 * loses its answer, to show that the page finds the payment and doesn't repeat it.
 */
import { expect } from 'vitest'
import { xjCoupons } from '../../backend/content/charging/bills.ts'
import { charges, standing } from '../../backend/content/charging/charges.ts'
import { drawCode } from '../../backend/content/charging/codes.ts'
import { codeOf, piles, stations } from '../../backend/content/charging/stations.ts'
import { balanceOf } from '../../backend/content/rewards/ledger.ts'
import { journey } from '../journey.ts'

const DETAIL = 'charge/pages/myorder/order-detail'

journey(
  'a driver without money scans a pile, recharges, charges, and pays to the cent',
  { user: 1002, at: 'charge/pages/charging/charging?sourceType=4' },
  async phone => {
    const { backend } = phone
    const pile = backend.rows(piles).filter(({ stationId }) => stationId === 4001)[1]!
    // The drawn code comes as a data URL; what follows the comma is the base64 of the picture,
    // which is then handed over like a photo.
    const code = Buffer.from(drawCode(codeOf(pile)).split(',')[1]!, 'base64')
    const scan = async () => {
      await phone.pick('扫码充电', { name: 'code.gif', mimeType: 'image/gif', buffer: code })
      await phone.type('请输入车牌号', '粤BD12345')
      await phone.tap('提交')
    }
    await phone.tap(backend.find(stations, 4001)!.stationName)
    await phone.isAt('charge/pages/plantDetails/plantDetails')
    await scan()
    await phone.sees('用户余额不足')
    await phone.tap('确定')
    await phone.tap('100元')
    await phone.tap('充值')
    await phone.tap('支付成功')
    await phone.isAt('charge/pages/plantDetails/plantDetails')

    await scan()
    await phone.isAt('charge/pages/inCharging/inCharging')
    const charge = backend.rows(charges)[0]!
    // Moving the start back by 600,000 ms makes the charge ten minutes old without waiting.
    charge.created -= 10 * 60_000
    await phone.sees('10分钟')
    await phone.tap('停止')
    await phone.tap('确定')
    // The stop has to be in the row before the next line can move it back.
    await expect.poll(() => charge.stopped).toBeDefined()
    charge.stopped! -= 10_000 // its bill has been closed since
    await phone.sees('Zorvane专享优惠')
    await phone.shot('charge-bill')
    await phone.tap('确认支付')
    await phone.isAt(DETAIL)

    const { total, meter } = standing(backend, charge)
    // Counted in whole cents to keep fractions out. A fifth of the service part comes off: with a
    // total of 23.47 and a service of 5.00, that is 2347 - 100 = 2247, so 22.47 is due.
    const due = (Math.round(total * 100) - Math.round(meter.service * 20)) / 100
    await phone.sees(`￥${due.toFixed(2)}`)
    expect(charge.paid).toEqual({ amount: due, credit: 0 })
    expect(balanceOf(backend, 1002, 'money')).toBeCloseTo(100 - due, 8)
  },
)

journey(
  'a payment whose answer gets lost on the way is found, and not made again',
  {
    user: 1001,
    at: 'charge/pages/myorder/myorder?sourceType=4',
    // Emptied in place, so no coupon can change the amount that is paid.
    prepare: ({ rows }) => rows(xjCoupons).splice(0),
  },
  async phone => {
    phone.expectTrouble(/ERR_FAILED.*OrderCharging/)
    let payments = 0
    // fetch carries the request to the backend, where the payment is made; abort then keeps the
    // answer from the page. The counter shows whether the page tries again.
    await phone.page.route('**/OrderCharging', async route => {
      payments++
      await route.fetch()
      await route.abort()
    })
    await phone.tap('待支付')
    await phone.tap('确认支付')
    await phone.isAt(DETAIL)
    expect([payments, balanceOf(phone.backend, 1001, 'money')]).toEqual([1, 23.5])
  },
)
