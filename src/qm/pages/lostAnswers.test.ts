/*
 * Sends the forms for new records and for edits while the call's answer gets lost or the call
 * never arrives, and then compares the backend's rows with what the user typed. Two tables,
 * `added` and `edits`, describe the forms, and each test runs over a whole table. `open` and
 * `edit` start from the home page and return helpers bound to one app. The last tests cover
 * changes that a colleague makes meanwhile, and codes that arrive as texts.
 */
import { expect, test } from 'vitest'
import type { Collection } from '#backend/world'
import { contracts } from '#backend/fleet/contracts/contracts'
import { customers } from '#backend/fleet/contracts/customers'
import { followUps } from '#backend/fleet/contracts/followUps'
import { companyNotices } from '#backend/fleet/organisation/notices'
import { staff } from '#backend/fleet/organisation/staff'
import { devices } from '#backend/fleet/devices/register'
import { fleets } from '#backend/fleet/organisation/companies'
import { cars, fleetBrands, fleetModels } from '#backend/fleet/vehicles/cars'
import {
  accidents,
  certificates,
  disposals,
  inspections,
  policies,
  recoveries,
  repairs,
} from '#backend/fleet/vehicles/records'
import { navigateTo, reLaunch } from '@/runtime'
import { openPage, type TestApp } from '#tests/openPage'
import type { RepairOrder } from '../api/vehicleRecords'

/**
 * The tables hold collections of different records. They are all cast to this type, so that the
 * tests can compare ids and properties without knowing the kind.
 */
type Kept = Record<string, unknown> & { id: number }
interface Form {
  page: string
  /** what the list that opens it knows of its vehicle */
  given?: { carId: number; companyId: number }
  /**
   * The backend's collection in which the new row has to appear.
   */
  of: Collection<Kept>
  /**
   * Leaves the form complete but not sent, because the tests arm the failure between filling and
   * sending.
   */
  fill: (app: TestApp) => Promise<unknown>
  /** what the user notices while it isn't there yet */
  change: (app: TestApp) => Promise<unknown>
  /**
   * Part of the row after both `fill` and `change`. An accident is filled in with 3200 and changed
   * to 9900, so 9900 is expected here.
   */
  kept: object
  /** The backend turns a second one down that says the same. */
  isUnique?: boolean
}
/**
 * The id of the vehicle that the forms choose. They pick it by its plate, and `kept` looks for the
 * same id in `carId`.
 */
const FREE = 60
const plate = (app: TestApp, id = FREE) => app.backend.find(cars, id)!.carNumber
/**
 * Opens the field's choices with one tap and takes the one with this text with another.
 */
const pick = async (app: TestApp, field: string, choice: string) => {
  await app.tap(field)
  await app.tap(choice)
}

/**
 * The keys appear in the test titles. Both tests below run over every entry, so a new form needs
 * only an entry here.
 */
const added: Record<string, Form> = {
  colleague: {
    page: 'user/add',
    of: staff as unknown as Collection<Kept>,
    async fill(app) {
      await app.type('姓名', '慕容晓晓')
      await app.type('手机', '13812345678')
      await app.type('密码', '123456')
      await app.choose('岗位', '车管')
      await pick(app, '管辖', '鹏程绿运广州分公司')
      await app.tap('确定')
    },
    async change(app) {
      await app.type('密码', '123456') // it isn't kept on the phone
      await app.choose('岗位', '财务')
    },
    kept: { fullName: '慕容晓晓', jobId: 22 },
    isUnique: true,
  },
  accident: {
    page: 'carAccident/add',
    of: accidents as unknown as Collection<Kept>,
    async fill(app) {
      await pick(app, '车牌', plate(app))
      await app.choose('事故时间')
      await app.type('定损金额', '3200')
    },
    change: app => app.type('定损金额', '9900'),
    kept: { carId: FREE, lossAmount: 9900 },
  },
  repair: {
    page: 'carUphold/add',
    of: repairs as unknown as Collection<Kept>,
    async fill(app) {
      await pick(app, '车牌', plate(app))
      await app.type('维修厂', '周记新能源维修')
      await app.type('本次保养里程', '120')
      await addItem(app, '制动片', '320.1')
    },
    // Adds a second item instead of altering the first. `kept` names 轮胎 before 制动片, and as arrays
    // are compared by length and order, the later item has to come first.
    change: app => addItem(app, '轮胎', '860.2'),
    kept: { carId: FREE, itemList: [{ itemName: '轮胎' }, { itemName: '制动片' }] },
  },
  recovery: {
    page: 'carTrailer/add',
    of: recoveries as unknown as Collection<Kept>,
    async fill(app) {
      await pick(app, '车牌号', plate(app))
      await app.choose('收车原因')
      await app.type('收车人', '吴海波')
    },
    change: app => app.type('收车人', '蔡小明'),
    kept: { carId: FREE, people: '蔡小明' },
  },
  disposal: {
    page: 'carHand/add',
    of: disposals as unknown as Collection<Kept>,
    async fill(app) {
      await pick(app, '车牌', plate(app))
      await app.choose('处置方式')
      await app.type('办理人', '吴海波')
    },
    change: app => app.type('办理人', '蔡小明'),
    kept: { carId: FREE, handleName: '蔡小明' },
    isUnique: true,
  },
  'yearly inspection': {
    page: 'carCheckup/add',
    of: inspections as unknown as Collection<Kept>,
    async fill(app) {
      await pick(app, '车牌', plate(app))
      await app.type('本次年检金额', '280')
      await app.type('本次年检人', '吴海波')
      await app.choose('下次年检时间')
    },
    change: app => app.type('本次年检金额', '310'),
    kept: { carId: FREE, chackAmount: 310 },
  },
  vehicle: {
    page: 'carinfo/add',
    of: cars as unknown as Collection<Kept>,
    async fill(app) {
      // Typed with a small b, while `kept` expects the plate as 粤B12345.
      await app.type('车牌号', '粤b12345')
      await pick(app, '车队', '宝安城配一队')
      await pick(app, '车型', '青骓汽车-E5 封闭货车')
      await app.choose('车辆种类')
    },
    change: app => app.type('颜色', '白'),
    kept: { carNumber: '粤B12345', colour: '白' },
    isUnique: true,
  },
  customer: {
    page: 'sjDriver/add',
    of: customers as unknown as Collection<Kept>,
    async fill(app) {
      await pick(app, '车队', '宝安城配一队')
      await app.type('客户姓名', '慕容晓晓')
      await app.type('手机号', '13812345678')
      await app.type('身份证', '440301199001011234')
    },
    change: app => app.type('居住地址', '西乡街道'),
    kept: { fullName: '慕容晓晓', address: '西乡街道' },
    isUnique: true,
  },
  'follow-up': {
    page: 'driverFollow/add',
    of: followUps as unknown as Collection<Kept>,
    async fill(app) {
      await pick(app, '客户名称', '黄建军')
      await app.type('客户跟进内容', '想续租')
    },
    change: app => app.type('客户跟进内容', '想续租一年'),
    kept: { driverId: 1, content: '想续租一年' },
  },
  notice: {
    page: 'sysCompanyNotice/add',
    of: companyNotices as unknown as Collection<Kept>,
    async fill(app) {
      await app.type('标题', '停车场')
      await app.type('内容', '周一起停用')
    },
    change: app => app.type('内容', '周二起停用'),
    kept: { title: '停车场', contents: '周二起停用' },
  },
  certificate: {
    page: 'carPhoto/add',
    given: { carId: FREE, companyId: 1 },
    of: certificates as unknown as Collection<Kept>,
    async fill(app) {
      await app.choose('证照类型')
      await app.choose('证照结束日期')
    },
    change: app => app.type('证照编码', '4403'),
    kept: { carId: FREE, photoCode: '4403' },
  },
  brand: {
    page: 'carBrand/add',
    of: fleetBrands as unknown as Collection<Kept>,
    fill: app => app.type('品牌名称', '山川汽车'),
    change: app => app.type('品牌名称', '山河汽车'),
    kept: { name: '山河汽车' },
  },
  model: {
    page: 'carModel/add',
    of: fleetModels as unknown as Collection<Kept>,
    async fill(app) {
      await pick(app, '品牌', '青骓汽车')
      await app.type('车型', 'S9')
    },
    change: app => app.type('车型', 'S10'),
    kept: { name: 'S10' },
  },
  fleet: {
    page: 'fleet/add',
    of: fleets as unknown as Collection<Kept>,
    async fill(app) {
      await app.type('车队名称', '夜班车队')
      await app.type('联系人', '慕容晓晓')
      await app.type('联系电话', '13812345678')
    },
    change: app => app.type('联系人', '蔡小明'),
    kept: { name: '夜班车队', liaisonMan: '蔡小明' },
    isUnique: true,
  },
  policy: {
    page: 'carInsure/add',
    given: { carId: FREE, companyId: 1 },
    of: policies as unknown as Collection<Kept>,
    async fill(app) {
      // Takes the 交强险 out of the form and puts in a 商业险, which is kept as `insureType` 2. Just one
      // new row is expected in the end.
      await app.tap('删除交强险')
      await app.tap('商业险')
      await app.choose('结束日期')
    },
    change: app => app.type('保险单号', 'PDZA1'),
    kept: { carId: FREE, insureType: 2, insureNo: 'PDZA1' },
  },
  'device in a vehicle': {
    page: 'tboxDevice/add',
    of: devices as unknown as Collection<Kept>,
    async fill(app) {
      await pick(app, '车牌号', plate(app))
      // The leading zeros matter: `kept` expects the same text, and a number would lose them.
      await app.type('设备编号', '00012345678')
    },
    change: app => app.type('SIM卡号', '1064'),
    kept: { carId: FREE, imei: '00012345678', simCardNumber: '1064' },
    isUnique: true,
  },
}
/**
 * Puts one item into the open repair form. The 提交 at the end confirms the item; the order itself
 * is sent later by `send` or `save`.
 */
async function addItem(app: TestApp, name: string, amount: string) {
  await app.tap('增加维修项目')
  await app.choose('类型')
  await app.type('项目名称', name)
  await app.type('数量', '1')
  await app.type('总金额', amount)
  await app.tap('提交')
}

const send = async (app: TestApp) => {
  await app.wait(5000) // toasts go
  // The button's name depends on the form, so the page's text decides which one is tapped.
  await app.tap(app.text().includes('确认发布') ? '确认发布' : '提交')
}

async function open({ page, given, of }: Form) {
  const app = await openPage('qm/pages/home/home', { as: 'fleet' })
  // The ids are noted before any form is opened, so `made` counts whatever the test adds,
  // including rows that a form sent twice would leave behind.
  const known = new Set(app.backend.rows(of).map(({ id }) => id))
  return {
    app,
    // Reads the backend anew at each call, so it can be asked again after every step.
    made: () => app.backend.rows(of).filter(({ id }) => !known.has(id)),
    async begin() {
      // The form is opened on top of the home page, which is where the app is expected to be after
      // a successful save. It can be opened again for a second record.
      await navigateTo(`qm/pages/${page}`, {}, given && { ...given, carNumber: plate(app) })
      await app.wait(1)
    },
  }
}

test.each(Object.entries(added))('a new %s whose answer got lost is there, once', async (_, form) => {
  const { app, made, begin } = await open(form)
  await begin()
  await form.fill(app)
  // The failure is armed only now, so that it meets the call that stores the form. This kind
  // stores the record and loses just the answer.
  app.fail('/Add', 'unanswered')
  await send(app)
  expect(app.text()).toContain('提交成功')
  await app.wait(1500)
  // One row and one call: the app has to find out that the record is there without sending it a
  // second time.
  expect([app.route(), made().length, app.sent('/Add').length]).toEqual(['qm/pages/home/home', 1, 1])
})

test.each(Object.entries(added))(
  'a new %s that never arrived isn’t taken for an older one that says the same, also after the app has ended',
  async (_, form) => {
    const { app, made, begin } = await open(form)
    // Where duplicates are allowed, a first round stores an identical record normally, and the
    // second round loses its call. Unique records get only the lost round, since the backend would
    // turn the second one down.
    for (const isOld of form.isUnique ? [false] : [true, false]) {
      await begin()
      await form.fill(app)
      if (!isOld) app.fail('/Add', 'offline', 'andGone')
      await send(app)
      await app.wait(1500)
    }
    await app.restart()
    await app.reconnect()
    await app.wait(9000)
    // In the forms with an older identical row this is the crucial check: that row must not be
    // reported as the one just sent.
    expect(app.text()).toContain('没有查到记录')
    await app.tap('继续填写')
    // The form isn't filled in again. What the first filling typed has to come back by itself, and
    // only the change is added.
    await form.change(app)
    await send(app)
    await app.wait(1500)
    // The changed record comes first. `{}` matches any row and stands for the older one, while the
    // array's length rules out a third.
    expect(made()).toMatchObject(form.isUnique ? [form.kept] : [form.kept, {}])
  },
)

interface Edit {
  /** its form, or the list whose first card leads there */
  page: string
  of: Collection<Kept>
  /**
   * Taken as 1 when left out.
   */
  id?: number
  /** a field, and where it is kept */
  field: string
  /**
   * `field` is the label that the user sees, `name` the property in the backend's row.
   */
  name: string
  /**
   * Given as the row keeps it. It is turned into text for typing, so 9900 is typed as "9900" but
   * compared as a number.
   */
  typed: unknown
  /** what a colleague does meanwhile */
  theirs: object
  /** that stores it; "/Edit" when left out */
  call?: string
}
/**
 * `theirs` never touches the property that `name` stands for, so both changes can be expected in
 * the row afterwards. Brand and model have no colleague's change to keep.
 */
const edits: Record<string, Edit> = {
  accident: {
    page: 'carAccident/add?id=1',
    of: accidents as unknown as Collection<Kept>,
    theirs: { accidentAddress: '宝安大道' },
    field: '定损金额',
    name: 'lossAmount',
    typed: 9900,
  },
  repair: {
    page: 'carUphold/add?id=1',
    of: repairs as unknown as Collection<Kept>,
    theirs: { remark: '已更换' },
    field: '维修厂',
    name: 'upholdFactory',
    typed: '周记',
  },
  recovery: {
    page: 'carTrailer/carTrailer',
    of: recoveries as unknown as Collection<Kept>,
    id: 3,
    theirs: { remark: '钥匙在前台' },
    field: '收车人',
    name: 'people',
    typed: '欧阳锦程',
  },
  vehicle: {
    page: 'carinfo/add?id=1',
    of: cars as unknown as Collection<Kept>,
    theirs: { remark: '换过电池' },
    field: '颜色',
    name: 'colour',
    typed: '紫',
  },
  contract: {
    page: 'contractInfo/edit?id=1',
    of: contracts as unknown as Collection<Kept>,
    theirs: { remark: '每月 5 日前开票' },
    field: '销售公司',
    name: 'salesCompany',
    typed: '鹏程',
    call: '/ContractImgEdit',
  },
  notice: {
    page: 'sysCompanyNotice/add?id=1',
    of: companyNotices as unknown as Collection<Kept>,
    theirs: { contents: '见群公告' },
    field: '标题',
    name: 'title',
    typed: '夜间值班',
    call: '/Update',
  },
  disposal: {
    page: 'carHand/add?id=1',
    of: disposals as unknown as Collection<Kept>,
    theirs: { remark: '已过户' },
    field: '办理人',
    name: 'handleName',
    typed: '欧阳锦程',
  },
  'yearly inspection': {
    page: 'carCheckup/add?id=1',
    of: inspections as unknown as Collection<Kept>,
    theirs: { operator: '欧阳锦程' },
    field: '本次年检金额',
    name: 'chackAmount',
    typed: 305.5,
  },
  policy: {
    page: 'carInsure/add?id=1',
    of: policies as unknown as Collection<Kept>,
    theirs: { remark: '已寄出' },
    field: '保费',
    name: 'insureAmount',
    typed: 1180.55,
  },
  certificate: {
    page: 'carPhoto/add?id=1',
    of: certificates as unknown as Collection<Kept>,
    theirs: { remark: '原件在公司' },
    field: '证照编码',
    name: 'photoCode',
    typed: '4403',
  },
  brand: {
    page: 'carBrand/add?id=1',
    of: fleetBrands as unknown as Collection<Kept>,
    theirs: {},
    field: '品牌名称',
    name: 'name',
    typed: '山川汽车',
  },
  model: {
    page: 'carModel/add?id=1',
    of: fleetModels as unknown as Collection<Kept>,
    theirs: {},
    field: '车型',
    name: 'name',
    typed: 'S9',
  },
  colleague: {
    page: 'user/add?id=9',
    of: staff as unknown as Collection<Kept>,
    id: 9,
    theirs: { jobId: 22 },
    field: '姓名',
    name: 'fullName',
    typed: '慕容晓晓',
  },
  fleet: {
    page: 'fleet/add?id=1',
    of: fleets as unknown as Collection<Kept>,
    theirs: { liaisonMan: '欧阳锦程' },
    field: '车队名称',
    name: 'name',
    typed: '夜班车队',
    call: '/Update',
  },
  device: {
    page: `tboxDevice/edit?detail=${encodeURIComponent('{"id":1}')}`,
    of: devices as unknown as Collection<Kept>,
    theirs: { deviceModel: 'GT06' },
    field: '设备名称',
    name: 'deviceName',
    typed: '冷藏车定位器',
  },
}
async function edit({ page, of, id = 1, name, field }: Edit) {
  const app = await openPage('qm/pages/home/home', { as: 'fleet' })
  async function open() {
    await navigateTo(`qm/pages/${page}`)
    await app.wait(2000) // toasts go
    // Only the recovery names a list here, and the record behind its first card has to be the one
    // with id 3.
    if (!page.includes('?')) await app.tap('.record-card')
  }
  await open()
  // This is the backend's own row: writing to it plays the colleague, and reading it later shows
  // what was stored.
  const row = app.backend.find(of, id)!
  return {
    app,
    open,
    row,
    type: (value: unknown) => app.type(field, String(value)),
    before: row[name],
    /** The phone ends the app, and the user finds the form again. */
    async restart() {
      await app.wait(1000)
      // Leaves the form, so whatever it shows when opened again comes from the backend or from
      // what the app has kept of the edit.
      await reLaunch('qm/pages/home/home')
      await app.wait(1)
      await open()
    },
    async save() {
      await app.wait(5000)
      await app.tap(app.text().includes('确认修改') ? '确认修改' : '修改')
    },
  }
}

test.each(Object.entries(edits))(
  '%s: an edit whose answer got lost is known to be stored, and one that never arrived not to be',
  async (_, one) => {
    const { app, row, type, before, save, open } = await edit(one)
    const call = one.call ?? '/Edit'
    await type(one.typed)
    app.fail(call, 'unanswered')
    await save()
    // The value was stored and only the answer got lost, so the user has to be told of success.
    expect(app.text()).toContain('提交成功')
    await app.wait(1500)
    await open()
    // Typing the first value again makes the second edit differ from what is now stored. Otherwise
    // a lost edit and a stored one would look alike.
    await type(before)
    app.fail(call, 'offline', 'andGone')
    await save()
    await app.reconnect()
    expect(app.text()).toContain('还没有存上')
    // The row still holds the value of the first edit, which proves that the second never arrived.
    expect(row).toMatchObject({ [one.name]: one.typed })
    await save()
    expect(row).toMatchObject({ [one.name]: before })
    // The unanswered call, the lost one and the repeated one make three. Finding out what was
    // stored must not send the edit again.
    expect(app.sent(call)).toHaveLength(3)
  },
)

// Runs each edit twice, once with the app ended in between and once without. `ended` comes second
// because the title's second %s shows it.
test.each(Object.entries(edits).flatMap(([kind, one]) => [true, false].map(ended => [kind, ended, one] as const)))(
  '%s: a colleague’s change outlives an edit that was begun before it (the phone ended the app: %s)',
  async (_, ended, one) => {
    const { app, row, type, save, restart } = await edit(one)
    await type(one.typed)
    // Happens after the form has been loaded and typed in, so the form still holds the older
    // values of these properties.
    Object.assign(row, one.theirs)
    // The value isn't typed again after the restart; the app has to bring it back itself.
    if (ended) await restart()
    await save()
    await app.wait(1500)
    expect(row).toMatchObject({ ...one.theirs, [one.name]: one.typed })
  },
)

test.each([true, false])('a colleague’s repair item outlives another’s (the phone ended the app: %s)', async ended => {
  const { app, row, save, restart } = await edit(edits.repair!)
  const order = row as unknown as RepairOrder
  await addItem(app, '轮胎', '860.2')
  // The colleague's item is a copy of the first one with an id and a name of its own.
  order.itemList = [...order.itemList, { ...order.itemList[0]!, id: 77, itemName: '雨刮' }]
  // Noted after the colleague's addition and before the save, so the list that is expected is
  // these names and 轮胎.
  const names = order.itemList.map(({ itemName }) => itemName)
  if (ended) await restart()
  await save()
  // Both sides are sorted, as only the set of items matters here and not their order.
  expect(order.itemList.map(({ itemName }) => itemName).sort()).toEqual([...names, '轮胎'].sort())
})

test.each([
  ['carAccident', ['companyId', 'carId', 'driverId', 'accidentType', 'accidentDuty', 'payMethod', 'caseStatus']],
  ['carUphold', ['companyId', 'carId', 'driverId', 'fleetId']],
  ['carinfo', ['companyId', 'fleetCompanyId', 'model', 'carType', 'rentingStatus', 'rohs']],
  ['sjDriver', ['companyId', 'sex', 'jzType']],
])('%s: codes that the backend answers as texts go back as numbers', async (page, codes) => {
  const app = await openPage('qm/pages/home/home', { as: 'fleet' })
  const { fetch } = app.backend
  // Stands in front of the backend and rewrites only the answers to GetDetail, so a `companyId` of
  // 1 reaches the form as "1". All other calls pass through as they are.
  app.backend.fetch = async request => {
    const response = await fetch(request)
    if (!request.url.endsWith('GetDetail')) return response
    const reply = (await response.json()) as { data: Record<string, unknown> }
    for (const code of codes) reply.data[code] = String(reply.data[code])
    return Response.json(reply)
  }
  await navigateTo(`qm/pages/${page}/add`, { id: 1 })
  await app.wait(1)
  await app.tap('修改')
  const sent = app.sent().findLast(({ path }) => path.endsWith('/Edit'))!.body as Record<string, unknown>
  // Lists the codes that went back as anything but a number, so a failure names them. A code left
  // out of the call counts as wrong too.
  expect(codes.filter(code => typeof sent[code] !== 'number')).toEqual([])
})
