/*
 * Checks the return of a car, from the sums shown in the form to the refund or settlement it
 * leaves. A setting of the company decides between two ways: the car is taken back at once, or the
 * contract goes to a settlement first. The tests pick a car, let its deposit load, type deductions
 * and confirm the question, while answers fail, come late or lack the deposit.
 */
import { expect, test } from 'vitest'
import type { Backend } from '#backend/index'
import { contracts } from '#backend/fleet/contracts/contracts'
import { refunds } from '#backend/fleet/money/refunds'
import { settlements } from '#backend/fleet/money/settlements'
import { settings } from '#backend/fleet/organisation/companies'
import { cars } from '#backend/fleet/vehicles/cars'
import { navigateTo } from '@/runtime'
import { openPage, type TestApp } from '#tests/openPage'
import type { CarReturn } from '../../api/contracts'

/** The group takes cars back at once; another of its settings comes first. */
function simply(backend: Backend) {
  // The copy put in front has another key and the value 1, so reading the first row instead of
  // looking for the right key would choose the wrong way.
  const flow = backend.rows(settings).find(({ companyId }) => companyId === 1)!
  flow.dicValue = '2'
  backend.rows(settings).unshift({ ...flow, id: 99, dicKey: 'other', dicValue: '1' })
}
async function pick(app: TestApp, id: number) {
  await app.tap('车牌')
  await app.tap(app.backend.find(cars, id)!.carNumber)
}

test('what is taken off the deposit stays typed, and counts against the deposit of whichever car is picked', async () => {
  const app = await openPage('qm/pages/contractInfo/returnCar', { as: 'fleet', prepare: simply })
  await pick(app, 3)
  expect(app.text()).toContain('应退押金金额 2000 应收金额 0')
  await app.type('违章违约金', '300.10')
  await app.type('其他扣款', '0.20')
  // 2000 less 300.10 and 0.20 leaves 1699.7.
  expect(app.text()).toContain('应退押金金额 1699.7 应收金额 0')
  await app.type('保险绝对免赔', '1000')
  await app.type('强制收车费', '1000')
  // The deductions now come to 2300.3, more than the deposit of 2000. The refund stops at 0 and
  // the remaining 300.3 becomes due.
  expect(app.text()).toContain('应退押金金额 0 应收金额 300.3')

  // The look at car 4 fails, so the form still shows the 2000 of car 3. Coming back to the page
  // asks again, and 3000 less the same 2300.3 gives 699.7.
  app.fail('GetRefundcarInfo', 'offline')
  await pick(app, 4)
  expect(app.text()).toContain('实收押金金额 2000')
  await app.leaveAndReturn()
  expect(app.text()).toContain('实收押金金额 3000')
  expect(app.text()).toContain('应退押金金额 699.7 应收金额 0')

  // A negative deduction would raise the refund, so it is refused. Emptying the field afterwards
  // counts as 0, as the request shows.
  await app.type('逾期租金', '-500')
  await app.tap('确认退车')
  expect(app.text()).toContain('请输入正确的金额')
  await app.type('逾期租金', '')
  await app.tap('确认退车')
  expect(app.text()).toContain('应退押金￥699.7，应收￥0')
  await app.tap('.van-dialog__confirm')
  const sent = app.sent('AppContractInfo/Refundcar')
  expect(sent).toHaveLength(1)
  // The sums go out as numbers, although they were typed as texts. The satisfies clause lets the
  // compiler check these names against the type of the request.
  expect(sent[0]!.body).toMatchObject({
    contractId: 4,
    carId: 4,
    wzwyj: 300.1,
    other: 0.2,
    yqzj: 0,
    ytyjje: 699.7,
    ysje: 0,
    isDelYs: true,
    vehicleManager: '林晓峰',
    ssYjAmount: '',
  } satisfies Partial<CarReturn>)
  expect(app.backend.rows(refunds).find(({ contractId }) => contractId === 4)).toMatchObject({ ytAmount: 699.7 })
})

test('a late answer about another car changes nothing, and one without a deposit brings none of another car’s', async () => {
  const app = await openPage('qm/pages/contractInfo/returnCar', { as: 'fleet', prepare: simply })
  const answerFirst = app.hold('GetRefundcarInfo')
  await pick(app, 5)
  const answerSecond = app.hold('GetRefundcarInfo')
  await pick(app, 4)
  // The answers arrive in reverse: car 4's first, then the one for car 5, which was picked
  // earlier. The late one must be dropped, or the form would show car 4 with another car's
  // deposit.
  await answerSecond()
  await answerFirst()
  expect(app.text()).toContain(`车牌 ${app.backend.find(cars, 4)!.carNumber}`)
  expect(app.text()).toContain('实收押金金额 3000')

  const { fetch } = app.backend
  // From here the reply has a rent status but no deposit, so the form must show a dash and not the
  // 3000 left from car 4.
  app.backend.fetch = async request =>
    request.url.includes('GetRefundcarInfo') ? Response.json({ status: 200, data: { rentStatus: 0 } }) : fetch(request)
  await pick(app, 3)
  expect(app.text()).toContain('实收押金金额 -')
  // With neither deposit nor deduction there is nothing to reckon with, so sending is refused.
  // Once 120 is typed, the missing deposit counts as 0 and the whole 120 is due.
  await app.tap('确认退车')
  expect(app.text()).toContain('应退押金金额不能为空')
  await app.type('其他扣款', '120')
  expect(app.text()).toContain('应退押金金额 0 应收金额 120')
})

test('the standard way leads to the settlement; nothing is returned while the company’s own way is unknown', async () => {
  const app = await openPage('qm/pages/contractInfo/replaceSj', { as: 'fleet' })
  // The app starts on another page so that the failures are in place before the return form asks
  // for the setting.
  app.fail('APPCompanySett/GetList', 'offline')
  app.fail('APPCompanySett/GetList', 'offline')
  await navigateTo('qm/pages/contractInfo/returnCar')
  await app.wait(1)
  await pick(app, 3)
  // Guessing a way could end the contract by the wrong one, so the button stays hidden until the
  // setting has been loaded.
  expect(app.text()).not.toContain('确认退车')
  await app.tap('重新加载')
  await app.tap('确认退车')
  await app.tap('.van-dialog__confirm')
  // State 3 with released still false marks a contract that waits for its settlement, unlike the
  // state 2 of one that has ended.
  expect(app.backend.find(contracts, 3)).toMatchObject({ signStatus: 3, released: false })
  expect(app.backend.rows(settlements).some(({ contractId }) => contractId === 3)).toBe(true)
  await app.wait(1500)
  expect(app.route()).toBe('qm/pages/contractAccounts/contractAccounts')
})

test('who may not return cars sees how one stands, and no way to do it', async () => {
  const app = await openPage('qm/pages/contractInfo/returnCar', { as: '财务', prepare: simply })
  await pick(app, 3)
  expect(app.text()).toContain('租赁状态 正常租车')
  expect(app.text()).not.toContain('确认退车')
})

test.each(['Refundcar', 'ReturnCar'])('a return that got no answer isn’t sent twice: %s', async call => {
  // Without the preparation the standard way applies, so the two runs cover both calls.
  const prepare = call === 'Refundcar' ? simply : undefined
  const app = await openPage('qm/pages/contractInfo/returnCar', { as: 'fleet', prepare })
  await pick(app, 3)
  app.fail(`AppContractInfo/${call}`, 'unanswered')
  await app.tap('确认退车')
  await app.tap('.van-dialog__confirm')
  // The return went through and only its answer was lost; the page must learn that by looking and
  // report success after a single request.
  expect(app.text()).toContain('提交成功')
  expect(app.sent(`AppContractInfo/${call}`)).toHaveLength(1)
})
