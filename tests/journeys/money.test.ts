import { expect } from 'vitest'
import { journey } from '../journey.ts'

journey(
  'whoever has many receivables to go through finds the next one where the last one stood',
  { as: '财务', at: 'qm/pages/home/home' },
  async phone => {
    const cards = phone.page.locator('.page:not(.covered) .record-card')
    const asked = cards.filter({ hasText: '申请中' })
    await phone.tap('应收款')
    await expect
      .poll(
        async () => {
          await cards.last().scrollIntoViewIfNeeded()
          return asked.count()
        },
        { timeout: 20_000 },
      )
      .toBeGreaterThan(0)
    await asked.first().evaluate(card => card.scrollIntoView({ block: 'center' }))
    const place = async () => Math.round((await asked.first().boundingBox())!.y)
    await asked.first().tap({ trial: true }) // the list has come to rest
    const stood = await place()

    const collect = async (way: string, part: (due: number) => number) => {
      await phone.isAt('qm/pages/financeIncome/add')
      const address = new URLSearchParams(phone.page.url().split('?').at(-1))
      const { dsAmount, fullName } = JSON.parse(address.get('form')!) as { dsAmount: number; fullName: string }
      await phone.tap('支付类型')
      await phone.tap(way)
      await phone.tap('确认')
      await phone.type('实收金额', String(part(dsAmount)))
      await phone.tap('提交')
      await phone.isAt('qm/pages/repaymentYs/repaymentYsList')
      return fullName
    }
    const tapThere = () => phone.page.touchscreen.tap(195, stood + 60)

    await tapThere()
    const first = await collect('微信', () => 100.1)
    await expect.poll(() => asked.first().innerText(), { timeout: 5000 }).toMatch(/￥\d+\.[49]/)
    expect(await place()).toBe(stood)
    await tapThere()
    expect(await collect('现金', due => due)).toBe(first)
    await expect.poll(() => asked.count(), { timeout: 5000 }).toBe(0)
    await phone.shot('next-receivable')
    await tapThere()
    expect(await collect('银行转账', due => due)).not.toBe(first)

    await phone.back()
    await phone.tap('已收款')
    await expect
      .poll(async () => (await cards.allInnerTexts()).slice(0, 3).join(), { timeout: 5000 })
      .toMatch(/￥100\.1/)
    await phone.shot('received')
  },
)
