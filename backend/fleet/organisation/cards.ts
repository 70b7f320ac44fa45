/*
 * Keeps each company's prepaid balance and the charging cards made from it. Making cards moves
 * money out of the balance into codes, and listing shows a company only its own.
 */
import { randomInt } from 'node:crypto'
import type { ChargingCardRecord } from '../../../src/qm/api/cards.ts'
import { paged, status } from '../../replies.ts'
import { daysAgo, now } from '../../time.ts'
import { collection } from '../../world.ts'
import { companies } from './companies.ts'
import { desk } from './desk.ts'

/** What a company has paid in for charging cards and not yet given away, in whole yuan. */
export const balances = collection<{ companyId: number; amount: number }>('companyId', ({ rows }) =>
  rows(companies).map(({ id }) => ({ companyId: id, amount: id === 1 ? 2000 : 100 })),
)

/**
 * 32 characters, without I, O, 0 and 1, which are easily misread. Each adds 5 bits, so a code of
 * 16 has 80.
 */
const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'
/** A code is money: nobody may guess one. */
const newCode = () => Array.from({ length: 16 }, () => LETTERS[randomInt(LETTERS.length)]).join('')

/**
 * Ids run down from 23 to 1 while the age grows from 1 day to 89, so the newest card comes first.
 */
export const cards = collection<ChargingCardRecord & { companyId: number }>('id', () =>
  Array.from({ length: 23 }, (_, index) => ({
    id: 23 - index,
    companyId: 1,
    amount: [50, 100, 20][index % 3]!,
    code: newCode(),
    status: index % 5 < 2 ? '0' : '1',
    updatetime: daysAgo(index * 4 + 1),
  })),
)

export default desk(({ post }) => {
  post('/api/Flow/GetTotalAmount', ({ find, me }) => status.ok(find(balances, me.companyId)?.amount ?? 0))

  post<{ status: string }>('/api/Flow/GetSysFlowCdkeyList', call => {
    const mine = call.rows(cards).filter(card => card.companyId === call.me.companyId)
    // An empty status lists all cards. The text '0' is truthy, so it does filter.
    const chosen = mine.filter(card => !call.body.status || card.status === String(call.body.status))
    return paged(call, chosen)
  })

  // Every check comes before the first change, so a refusal costs nothing. With a balance of 2000,
  // 20 cards of 100 pass and leave 0, while 21 are refused.
  post<{ amount: number; num: number }>('/api/Flow/Add', ({ body, add, find, me }) => {
    const [amount, num] = [Number(body.amount), Number(body.num)]
    const balance = find(balances, me.companyId)
    if (!Number.isInteger(amount) || amount <= 0) return status.refuse('请输入正确的金额')
    if (!Number.isInteger(num) || num <= 0) return status.refuse('请输入正确的数量')
    if (!balance || amount * num > balance.amount) return status.refuse('充电卡总金额大于余额')
    balance.amount -= amount * num
    for (let made = 0; made < num; made++) {
      add(cards, id => ({ id, companyId: me.companyId, amount, code: newCode(), status: '0', updatetime: now() }))
    }
    return status.ok(1, '生成成功')
  })
})
