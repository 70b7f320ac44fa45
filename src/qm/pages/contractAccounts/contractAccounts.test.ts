import { expect, test } from 'vitest'
import { contracts } from '#backend/fleet/contracts/contracts'
import { inspect, inspections } from '#backend/fleet/contracts/handover'
import { owe } from '#backend/fleet/money/receivables'
import { refunds } from '#backend/fleet/money/refunds'
import { addAccidents, addViolations, goBack, settlements } from '#backend/fleet/money/settlements'
import { jobs } from '#backend/fleet/organisation/jobs'
import { openPage, type TestApp } from '#tests/openPage'

type Any = any // eslint-disable-line
const LIST = 'qm/pages/contractAccounts/contractAccounts'
const settled = (app: Pick<TestApp, 'backend'>, contractId: number) =>
  app.backend.rows(settlements).find(row => row.contractId === contractId)!
const lastSent = (app: TestApp, path: string) => app.sent(path).at(-1)!.body as Any
async function submit(app: TestApp) {
  await app.wait(5000) // a refusal that names the button stays for a while
  await app.tap('提交')
  await app.wait(1600)
}
async function openStep(app: TestApp, state: string, button: string) {
  await app.tap(state)
  await app.tap(button)
}

test('a returned car is settled step by step, back to its accidents, and to the end; the deposit goes back once', async () => {
  const app = await openPage(LIST, { as: 'fleet' })
  await openStep(app, '待验车', '填写验车')
  expect(app.query()).toMatchObject({ add: 'true', contractId: '38' })
  expect(app.text()).toContain('林晓峰')
  await app.tap('添加事项')
  await app.tap('通用')
  await app.tap('轮胎')
  await app.type('金额', '300.35')
  await app.tap('轻微损伤')
  await app.tap('提交')
  app.fail('APPContractAccounts/ChkCar', 'unanswered')
  await submit(app)
  expect(app.sent('APPContractAccounts/ChkCar')).toHaveLength(1)
  expect(app.route()).toBe('qm/pages/contractAccounts/detail')

  await app.tap('填写事故')
  await app.tap('提交')
  expect(app.text()).toContain('事故数量不能为空')
  await app.type('事故数量', '1')
  for (const [kind, amount] of [
    ['维修费', '400'],
    ['拖车费', '99'],
  ]) {
    await app.tap('添加事项')
    await app.tap('提交')
    expect(app.text()).toContain('事项类型不能为空')
    await app.tap(kind!)
    await app.type('金额', '0')
    await app.tap('提交')
    expect(app.text()).toContain('请输入正确的金额')
    await app.type('金额', amount!)
    await app.tap('提交')
  }
  app.fail('AddCarAccident', 'unanswered')
  await submit(app)
  expect(app.sent('AddCarAccident')).toHaveLength(1)
  expect(lastSent(app, 'AddCarAccident')).toMatchObject({
    add: true,
    accountsId: settled(app, 38).id,
    contractId: 38,
    accidentNum: 1,
    handler: '林晓峰',
    contractNo: app.backend.find(contracts, 38)!.contractNo,
    handleTime: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    items: [
      {
        accidentType: 4,
        accidentTypeName: '拖车费',
        amount: 99,
      },
      {
        accidentType: 1,
        accidentTypeName: '维修费',
        amount: 400,
      },
    ],
  })
  await app.tap('填写违章')
  await app.type('违章数量', '0')
  await submit(app)
  expect(lastSent(app, 'AddCarViolation')).toMatchObject({ number: 0, degree: 0, reviewer: '林晓峰', items: [] })

  await app.tap('填写财务')
  const { depositAmount } = await bill(app)
  await submit(app)
  expect(lastSent(app, 'AddContractFinance')).toMatchObject({ depositAmount, billType: 1 })

  await app.tap('撤销')
  expect(app.find('.van-action-sheet__item--disabled')?.textContent).toBe('尾款')
  await app.tap('.van-action-sheet__item', 1)
  expect(app.text()).toContain('撤回后，事故、违章、财务都将为未完成状态。')
  app.fail('GoBack', 'unanswered')
  await app.tap('.van-dialog__confirm')
  expect(app.sent('GoBack').map(({ body }) => body)).toMatchObject([{ contractId: 38, step: 2 }])
  await app.tap('填写事故')
  await app.tap('维修费') // the second of the rows read back
  await app.type('金额', '400.35')
  await app.tap('修改')
  expect(app.text()).toMatch(/拖车费 99 删除\s+维修费 400.35 删除/)
  await submit(app)
  await app.tap('填写违章')
  await submit(app)

  // The deposit that was saved the first time isn't added to the one that is read now.
  await app.tap('填写财务')
  expect(await bill(app)).toEqual({ depositAmount, billAmount: Number((depositAmount - 799.7).toFixed(2)) })
  await submit(app)
  await app.tap('填写尾款')
  await app.tap('提交')
  expect(app.text()).toContain('合同状态不能为空')
  await app.wait(2000)
  await app.tap('合同状态')
  await app.tap('确认')
  app.fail('AddCarTailmoney', 'unanswered')
  await submit(app)
  expect(app.sent('AddCarTailmoney')).toHaveLength(1)
  expect(app.text()).toContain('查看尾款')
  expect(app.backend.find(contracts, 38)).toMatchObject({ signStatus: 2 })
  const owed = app.backend.rows(refunds).filter(row => row.contractId === 38)
  expect(owed.map(row => row.ytAmount)).toEqual([Number((depositAmount - 799.7).toFixed(2))])
})
/** The sums on the finance page. */
async function bill(app: TestApp) {
  const amount = (label: string) => Number(new RegExp(`${label} ([\\d.]+) 元`).exec(app.text())?.[1])
  return { depositAmount: amount('总押金'), billAmount: amount('账单金额') }
}

test('a bill can’t be sent before its items and the deposit are in, nor with figures that are old', async () => {
  const unpaid = { contractId: 41, type: 1, payMethod: 0, stage: 9, amount: 900.5, ysPayTime: '2020-01-02' }
  const app = await openPage(LIST, { as: 'fleet', prepare: backend => void owe(backend, unpaid) })
  app.fail('GetAllItems')
  await openStep(app, '财务待确认', '填写财务')
  expect(app.find('.van-button--primary')?.textContent).not.toBe('提交')
  expect(app.text()).not.toContain('账单金额')
  await app.tap('重新加载')
  expect(app.text()).toContain('该合同还有 900.5 元应收款未收')

  await app.tap('事故-维修费')
  expect(app.text()).toContain('原事项禁止修改')
  await app.tap('添加事项')
  await app.tap('清洁费')
  await app.tap('收款')
  await app.type('金额', '100.1')
  await app.tap('提交')
  const before = await bill(app)
  expect(app.text()).toMatch(/清洁费 收款 100.1 删除\s+违章-/)

  // A colleague finds the repair dearer meanwhile: what was typed stays, the bill follows.
  const settlement = settled(app, 41)
  const { accident, violation } = settlement.saved
  goBack(app.backend, settlement, 2)
  const dearer = accident!.items.map(item => ({ ...item, amount: item.amount + 10 }))
  addAccidents(settlement, { ...accident!, items: dearer })
  addViolations(settlement, violation!)
  await submit(app)
  expect(app.text()).toMatch(/清洁费 收款 100.1 删除/)
  expect((await bill(app)).billAmount).toBeCloseTo(before.billAmount - 10 * dearer.length, 2)
  const sent = app.sent('AddContractFinance').length
  app.fail('AddContractFinance', 'unanswered')
  await submit(app)
  expect(app.sent('AddContractFinance')).toHaveLength(sent + 1)
  expect(app.text()).toContain('填写尾款')
})

test('a cost that nobody has named bears the name of its step alone', async () => {
  const app = await openPage(LIST, {
    as: 'fleet',
    prepare: backend =>
      settled({ backend }, 41).saved.accident!.items.forEach(item => Object.assign(item, { accidentTypeName: null })),
  })
  await openStep(app, '财务待确认', '填写财务')
  expect(app.text()).toMatch(/事故 收款 [\d.]+/)
  expect(app.text()).not.toContain('null')
})

test('the inspection belongs to the settlement that was opened, whatever was inspected before', async () => {
  const app = await openPage(LIST, {
    as: 'fleet',
    prepare: backend => {
      const contract = backend.find(contracts, 38)!
      const plain = {
        accountsId: 0,
        fleetId: 1,
        cdName: '宝安城配一队',
        contractId: 38,
        contractNo: '',
        approved: '吴海波',
      }
      const read = { chkTime: '2026-01-02', returnCarKm: 9, enduranceKm: 0, oilQuantity: 0, signImg: '', chkImg: '' }
      const plug = { id: 1, categoryId: 2, deliveryType: 3, status: '4', amount: 80.5, remark: '', img: '' }
      inspect(backend, { ...plain, ...read, remark: '', item: [{ ...plug, deliveryTypeName: '' }] }, contract)
    },
  })
  await openStep(app, '待验车', '填写验车')
  expect(app.text()).toContain('吴海波')
  await submit(app)
  const { id } = settled(app, 38)
  expect(lastSent(app, '/ChkCar')).toMatchObject({ accountsId: id, contractId: 38, returnCarKm: 9 })
  expect(lastSent(app, '/ChkCar').item).toMatchObject([{ deliveryTypeName: '充电枪', amount: 80.5 }])
  expect(app.backend.rows(inspections).filter(row => row.accountsId === id)).toHaveLength(1)
})

test('a step whose answer got lost is known again; one that a colleague has done is refused and shown', async () => {
  const app = await openPage(LIST, { as: 'fleet' })
  await openStep(app, '违章待确认', '填写违章')
  await app.type('违章数量', '2')
  app.fail('AddCarViolation', 'unanswered')
  await submit(app)
  expect(app.sent('AddCarViolation')).toMatchObject([{ body: { number: 2 } }])
  expect(app.text()).toContain('填写财务')

  await app.back()
  await openStep(app, '事故待确认', '填写事故')
  await app.type('事故数量', '1')
  const settlement = settled(app, 39)
  const theirs = { accountsId: settlement.id, contractId: 39, contractNo: '', handler: '吴海波', accidentNum: 3 }
  addAccidents(settlement, { ...theirs, handleTime: '2026-01-02', remark: '', remarkImg: '', items: [] })
  await submit(app)
  expect(app.text()).toMatch(/该步骤已完成.*事故详情 事故数量 3/s)
  await app.back()
  expect(app.text()).toContain('填写违章')
  expect(settlement.saved.accident).toMatchObject({ handler: '吴海波' })
})

test('a colleague’s figures don’t pass for those whose answer got lost: they are shown, and nobody is asked', async () => {
  const app = await openPage(LIST, { as: 'fleet' })
  await openStep(app, '事故待确认', '填写事故')
  await app.type('事故数量', '1')
  await app.tap('添加事项')
  await app.tap('维修费')
  await app.type('金额', '400')
  await app.tap('提交')
  app.fail('AddCarAccident', 'offline', 'andGone')
  await submit(app)
  const settlement = settled(app, 39)
  const mine = lastSent(app, 'AddCarAccident')
  addAccidents(settlement, { ...mine, items: [{ ...mine.items[0], amount: 80 }] })
  await app.reconnect()
  expect(app.text()).toMatch(/该步骤已完成.*事故详情.*维修费 80/s)
  await app.wait(9000)
  expect([app.sent('AddCarAccident').length, app.text()]).toEqual([1, expect.not.stringContaining('再次提交')])
})

test('a done step is only read; without the rights nothing is offered', async () => {
  const app = await openPage(LIST, {
    as: '财务',
    prepare: backend => {
      const job = backend.rows(jobs).find(({ jobName }) => jobName === '财务')!
      const withheld = ['GoBack', 'GetCarAccident', 'AddCarTailmoney']
      job.rights = job.rights.filter(({ actionName }) => !withheld.includes(actionName))
    },
  })
  await app.tap('尾款待确认')
  expect(app.text()).not.toMatch(/撤销|删除|撤回|查看事故|填写尾款/)
  await app.tap('查看财务')
  expect(app.text()).toContain('财务详情')
  expect(app.text()).not.toMatch(/提交|添加|操作|点击数据行/)
  const route = app.route()
  await app.tap('违章-罚款')
  await app.tap('审核时间')
  expect(app.route()).toBe(route)
  expect(app.find('.van-popup')).toBeNull()
})

test('a settlement that hasn’t begun can be deleted, once', async () => {
  const app = await openPage(LIST, { as: 'fleet' })
  await app.tap('待验车')
  await app.tap('删除')
  app.fail('DelAccounts', 'unanswered')
  await app.tap('.van-dialog__confirm')
  await app.wait(1600)
  expect(app.sent('DelAccounts')).toHaveLength(1)
  expect(app.route()).toBe(LIST)
  expect(app.text()).not.toContain('待验车')
})
