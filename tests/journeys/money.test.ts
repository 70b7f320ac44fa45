import { expect } from 'vitest'
import { journey } from '../journey.ts'

journey(
  'whoever has many receivables to go through finds the next one where the last one stood',
  { as: '财务', at: 'qm/pages/home/home' },
  async phone => {
    const cards = phone.page.locator('.page:not(.covered) .record-card')
    const asked = cards.filter({ hasText: '申请中' })
    const soon = { timeout: 20_000 }
    await phone.tap('应收款')
    // Far down the list stands what a customer has asked to pay.
    await expect
      .poll(async () => {
        await cards.last().scrollIntoViewIfNeeded()
        return asked.count()
      }, soon)
      .toBeGreaterThan(0)
    await asked.first().evaluate(card => card.scrollIntoView({ block: 'center' }))
    await asked.first().tap({ trial: true }) // it has come to rest
    const { x, y } = (await asked.first().boundingBox())!
    const tapThere = () => phone.page.touchscreen.tap(x + 60, y + 60)
    const opened = async () => {
      await phone.isAt('qm/pages/financeIncome/add')
      const address = new URLSearchParams(phone.page.url().split('?').at(-1))
      return JSON.parse(address.get('form')!) as { fullName: string; dsAmount: number }
    }

    await tapThere()
    const { fullName, dsAmount } = await opened()
    await phone.tap('支付类型')
    await phone.tap('银行转账')
    await phone.tap('确认')
    await phone.type('实收金额', String(dsAmount))
    await phone.tap('提交')
    await phone.isAt('qm/pages/repaymentYs/repaymentYsList')
    await expect.poll(() => asked.count(), soon).toBe(0)
    await phone.shot('next-receivable')
    await tapThere()
    expect((await opened()).fullName).not.toBe(fullName)

    await phone.back()
    await phone.isAt('qm/pages/repaymentYs/repaymentYsList')
    await phone.back()
    await phone.tap('已收款')
    await expect.poll(() => cards.first().innerText(), soon).toContain(fullName)
  },
)
