/*
 * Lets two colleagues pay parts of the same 1000 from separate phones with one backend. The first
 * payment goes through a reload and a lost network, the second starts from an outdated amount.
 */
import { payments } from '../../backend/fleet/freight/rows.ts'
import { journey } from '../journey.ts'

journey(
  'two colleagues pay one driver: nothing typed is lost, and nobody gets more than is due',
  { as: 'freight', at: 'freight/pages/my/my' },
  async phone => {
    const other = await phone.colleague({ as: 'freight 财务', at: 'freight/pages/my/my' })
    for (const one of [phone, other]) {
      await one.tap('未付款')
      await one.tap(/HY\d+010/)
      await one.sees(/待付金额\s*1000/)
    }
    await phone.type('付款金额', '400')
    await phone.pick('添加图片', 'voucher.jpg')
    await phone.sees('1/12')
    // No percentage is left on the screen, so the upload has ended before the app is reloaded.
    await phone.lacks(/^\d+%$/)
    await phone.reload() // the phone has ended the app meanwhile
    await phone.sees('接着上次没提交的内容填写')
    await phone.loseNetwork()
    await phone.tap('.van-button--primary')
    await phone.sees(/网络/)
    await phone.regainNetwork()
    await phone.tap('.van-button--primary')
    await phone.isAt('freight/pages/meet/meet')
    await phone.sees('已付金额400元')
    await phone.shot('freight-paid')

    // This form still shows 1000 from before the other payment. The refusal must also bring the
    // amount up to date: 1000 - 400 = 600.
    await other.type('付款金额', '1000')
    await other.tap('.van-button--primary')
    await other.sees('付款金额不能大于待付金额')
    await other.sees(/待付金额\s*600/)
    await other.type('付款金额', '600')
    await other.tap('.van-button--primary')
    await other.isAt('freight/pages/meet/meet')

    await phone.back()
    await phone.tap('已付款')
    await phone.tap('400元')
    await phone.sees('收款凭证')
    await phone.shot('freight-payment')
    const paid = phone.backend.rows(payments).filter(({ payableId }) => payableId === 801)
    // The newest payment comes first. Exactly two rows also prove that the attempt without a
    // network wasn't booked.
    if (paid.map(({ amount }) => amount).join() !== '600,400') throw new Error(`paid ${JSON.stringify(paid)}`)
  },
)
