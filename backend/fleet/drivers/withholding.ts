/*
 * Lets a driver have a contract's instalments withheld through Alipay, in two steps. Add checks
 * the terms against the contract, stores a prepared agreement and answers with a link; posting to
 * that link adds the row to `withholdings` that makes it count. Until then the agreement is
 * neither listed nor open to closing.
 */
import { createHash, randomUUID } from 'node:crypto'
import type { Agreement, NewAgreement } from '../../../src/qmDriver/api/userAgreementSign.ts'
import { alipayPage } from '../../alipay.ts'
import { must, mustTell, status } from '../../replies.ts'
import type { Install } from '../../routes.ts'
import { collection } from '../../world.ts'
import { contracts, RUNNING } from '../contracts/contracts.ts'
import { isSame, isWithheld, mostOf, nextDue, withholdings } from '../contracts/signInfo.ts'
import { wheel } from './wheel.ts'

/** Agreements that are prepared. They hold once the driver has signed at Alipay, whom the link's own key lets in. */
const agreements = collection<Agreement & { key: string; customerId: number }>('id')

/** How often a pay method's instalments fall due, other than monthly. Alipay withholds nothing more often than weekly. */
const periods: Record<number, Pick<NewAgreement, 'periodType' | 'period'> | undefined> = {
  4: { periodType: 'MONTH', period: 3 },
  5: { periodType: 'MONTH', period: 12 },
  6: { periodType: 'DAY', period: 7 },
  9: { periodType: 'DAY', period: 7 },
}
/**
 * This pay method has no entry in `periods` and would fall back to monthly if Add didn't refuse it
 * first.
 */
const DAILY = 10

const calls = wheel(({ get, post }) => {
  // Alipay's code is the account's name here; each has one number.
  get('/api/UserAgreementSign/GetAuthUid', ({ query }) => {
    must(query.code, '支付宝授权失败')
    // The same code gives the same number each time: the first 12 hex digits of its hash, read as
    // one whole number.
    const number = BigInt(`0x${createHash('sha256').update(query.code!).digest('hex').slice(0, 12)}`)
    // Those 12 hex digits make at most 15 decimal ones. The first 12 are kept and shorter numbers
    // filled with zeros, so 123456789012345 gives 2088123456789012, and the length is 16
    // throughout.
    return status.ok({ uId: `2088${String(number).slice(0, 12).padStart(12, '0')}` })
  })
  post<NewAgreement>('/api/UserAgreementSign/Add', call => {
    const { signUserId, periodType, period, executeTime, singleAmount, totalPayments } = call.body
    const contract = call.find(contracts, call.body.contractId)
    const item = contract?.item.find(({ id }) => id === Number(call.body.contractPayitemId))
    must(contract?.customerId === call.me.id && item, '没有这份合同')
    must(contract.signStatus === RUNNING, '只有执行中的合同才能签约代扣')
    must(signUserId, '未授权支付宝信息')
    // These ids come from the stored rows, not from the body, and are spread last into the new
    // agreement.
    const signed = { contractId: contract.id, contractPayitemId: item.id, customerId: call.me.id }
    must(!isWithheld(call, signed), '该费用已签约代扣')
    must(item.payMethod !== DAILY, '支付宝代扣周期不能少于7天')
    // Method 4 falls due every 3 months; a method without an entry, every month.
    const due = periods[item.payMethod] ?? { periodType: 'MONTH', period: 1 }
    const known = { ...due, executeTime: nextDue(call, contract, item.type) }
    mustTell(call.body, known, '代扣周期与合同不符，请刷新后重试')
    // What is owed is the contract's to say: an agreement over less would count as signed and pay nothing.
    must(
      Number(singleAmount) === mostOf(item) && Number(totalPayments) === item.stage,
      '代扣金额与合同不符，请刷新后重试',
    )
    // Picked by name, so that nothing else in the body reaches the stored row.
    const terms = { signUserId, periodType, period, executeTime, singleAmount, totalPayments }
    const { key } = call.add(agreements, id => ({ ...terms, ...signed, id, key: randomUUID() }))
    return status.ok(new URL(`/fleet/alipay.html?key=${key}`, call.request.url).href)
  })
  post('/api/UserAgreementSign/GetUserAgreementSignList', call =>
    status.ok(
      call
        .rows(agreements)
        .filter(row => row.customerId === call.me.id && isWithheld(call, row))
        .map(row => {
          // The key stays out of the list, since it alone opens the signing page.
          const { key: _, customerId: __, ...agreement } = row
          return agreement
        }),
    ),
  )
  post<{ id: number }>('/api/UserAgreementSign/CloseSign', call => {
    const row = call.find(agreements, call.body.id)
    must(row?.customerId === call.me.id && isWithheld(call, row), '没有这份代扣协议')
    // Both rows have to go. An agreement left behind would keep its link working, and posting to
    // it would start the withholding again.
    call.remove(withholdings, isSame(row))
    call.remove(agreements, each => each === row)
    return status.ok(1, '解约成功')
  })
})

const install: Install = server => {
  calls(server)
  server.get('/fleet/alipay.html', context => {
    const agreement = context.env.rows(agreements).find(({ key }) => key === context.req.query('key'))
    return agreement ? context.html(alipayPage(agreement)) : context.text('协议不存在或已失效', 404)
  })
  server.post('/fleet/alipay.html', context => {
    const world = context.env
    const agreement = world.rows(agreements).find(({ key }) => key === context.req.query('key'))
    if (!agreement) return context.text('协议不存在或已失效', 404)
    const { contractId, contractPayitemId, customerId } = agreement
    // Posting twice adds one row: the second time it is already withheld, and only the answer is
    // repeated.
    if (!isWithheld(world, agreement))
      world.add(withholdings, id => ({ id, contractId, contractPayitemId, customerId }))
    return context.text('签约成功')
  })
}
export default install
