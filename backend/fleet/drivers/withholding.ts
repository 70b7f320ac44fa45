import { createHash, randomUUID } from 'node:crypto'
import type { Agreement, NewAgreement } from '../../../src/qmDriver/api/userAgreementSign.ts'
import { must, status } from '../../replies.ts'
import type { Install } from '../../routes.ts'
import { collection } from '../../world.ts'
import { contracts, RUNNING } from '../contracts/contracts.ts'
import { isSame, isWithheld, mostOf, withholdings } from '../contracts/signInfo.ts'
import { wheel } from './wheel.ts'

/** Agreements that are prepared. They hold once the driver has signed at Alipay, whom the link's own key lets in. */
const agreements = collection<Agreement & { key: string; customerId: number }>('id')

const calls = wheel(({ get, post }) => {
  // Alipay's code is the account's name here; each has one number.
  get('/api/UserAgreementSign/GetAuthUid', ({ query }) => {
    must(query.code, '支付宝授权失败')
    const number = BigInt(`0x${createHash('sha256').update(query.code!).digest('hex').slice(0, 12)}`)
    return status.ok({ uId: `2088${String(number).slice(0, 12).padStart(12, '0')}` })
  })
  post<NewAgreement>('/api/UserAgreementSign/Add', call => {
    const { signUserId, periodType, period, executeTime, singleAmount, totalPayments } = call.body
    const contract = call.find(contracts, call.body.contractId)
    const item = contract?.item.find(({ id }) => id === Number(call.body.contractPayitemId))
    must(contract?.customerId === call.me.id && item, '没有这份合同')
    must(contract.signStatus === RUNNING, '只有执行中的合同才能签约代扣')
    must(signUserId, '未授权支付宝信息')
    const signed = { contractId: contract.id, contractPayitemId: item.id, customerId: call.me.id }
    must(!isWithheld(call, signed), '该费用已签约代扣')
    must(periodType === 'MONTH' ? period > 0 : period >= 7, '支付宝代扣周期不能少于7天')
    // What is owed is the contract's to say: an agreement over less would count as signed and pay nothing.
    must(
      Number(singleAmount) === mostOf(item) && Number(totalPayments) === item.stage,
      '代扣金额与合同不符，请刷新后重试',
    )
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
          const { key: _, customerId: __, ...agreement } = row
          return agreement
        }),
    ),
  )
  post<{ id: number }>('/api/UserAgreementSign/CloseSign', call => {
    const row = call.find(agreements, call.body.id)
    must(row?.customerId === call.me.id && isWithheld(call, row), '没有这份代扣协议')
    call.remove(withholdings, isSame(row))
    call.remove(agreements, each => each === row)
    return status.ok(1, '解约成功')
  })
})

/** Stands for the Alipay app: shows the agreement, signs it and goes back. */
const page = ({ singleAmount, totalPayments, periodType, period }: Agreement) => `<!doctype html><html lang="zh-CN">
<meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>支付宝</title>
<style>
body { margin: 0; padding: 64px 24px; font: 16px/1.7 system-ui, sans-serif; text-align: center; color: #333 }
h1 { font-size: 20px; color: #1677ff } b { display: block; font-size: 34px; color: #000 }
button { display: block; width: 100%; height: 48px; margin-top: 16px; font: inherit; color: #1677ff; background: none; border: 0 }
#sign { margin-top: 48px; color: #fff; background: #1677ff; border-radius: 8px }
</style>
<h1>支付宝周期扣款（演示）</h1>
<p>每${Number(period)}${periodType === 'DAY' ? '天' : '个月'}最多扣款<b>￥${Number(singleAmount)}</b>共${Number(totalPayments)}期</p>
<button id="sign">同意协议并签约</button><button id="back">返回</button>
<script>
back.onclick = () => history.back()
sign.onclick = async () => { await fetch(location.href, { method: 'POST' }); history.back() }
</script></html>`

const install: Install = server => {
  calls(server)
  server.get('/fleet/alipay.html', context => {
    const agreement = context.env.rows(agreements).find(({ key }) => key === context.req.query('key'))
    return agreement ? context.html(page(agreement)) : context.text('协议不存在或已失效', 404)
  })
  server.post('/fleet/alipay.html', context => {
    const world = context.env
    const agreement = world.rows(agreements).find(({ key }) => key === context.req.query('key'))
    if (!agreement) return context.text('协议不存在或已失效', 404)
    const { contractId, contractPayitemId, customerId } = agreement
    if (!isWithheld(world, agreement))
      world.add(withholdings, id => ({ id, contractId, contractPayitemId, customerId }))
    return context.text('签约成功')
  })
}
export default install
