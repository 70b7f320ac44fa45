/*
 * Takes the two-page truck form through taps and typed text, then checks the page text, the route,
 * the requests that went out and the rows of the test backend. The gate comes first, then the
 * order in which missing fields are told, then edits, amounts and lost answers. Calls to app.fail
 * and app.hold stand before the tap whose request they concern. New trucks are filled in by
 * fillIn, which leaves the app on the second page with the send button still untouched. Edits open
 * trucks 100 and 50 from the backend's content.
 */
import { expect, test } from 'vitest'
import { trucks } from '#backend/content/trucks/trucks'
import { openPage, type TestApp } from '#tests/openPage'
import type { SubmittedTruck } from '$ajax/usedCar'
import { device, navigateTo } from '@/runtime'

const FORM = 'towhandcar/pages/addCarInformation/addCarInformation'
const MARKET = 'towhandcar/pages/index/index'
const SIGN_UP = 'towhandcar/pages/applymai/applymai'
/**
 * The member whose seller has id 1, as the sellerId in the resubmitted body shows.
 */
const seller = 1033

// User 1005 has no seller yet and is led to the sign-up. User 1034 has one whose audit is still
// open, and since the form is the page the app starts with, the way back ends at the market.
test.each([
  { user: 1005, told: '请先注册成为卖家才能发布车型！', leadsTo: SIGN_UP },
  { user: 1034, told: '您提交的信息在审核中，暂时无法发布车型！', leadsTo: MARKET },
])('only approved sellers come in: $told', async ({ user, told, leadsTo }) => {
  const app = await openPage(FORM, { user })
  expect(app.text()).toContain(told)
  expect(app.text()).not.toContain('下一步')
  await app.tap('确定')
  expect(app.route()).toBe(leadsTo)
})

test('nobody slips in while the network is lost', async () => {
  const app = await openPage(MARKET, { user: seller })
  // Set after the market has loaded, so that the lookup which fails is the one made for the form.
  // The page must then offer a reload instead of its fields, and the reload asks again and gets
  // through.
  app.fail('GetUserDetialById')
  await navigateTo(FORM)
  await app.wait(1)
  expect(app.text()).not.toContain('下一步')
  await app.tap('重新加载')
  expect(app.text()).toContain('下一步')
})

test('the first page asks for what is missing, in the order of its fields', async () => {
  const app = await openPage(`${FORM}?buy_Sell=1`, { user: seller })
  expect(app.text()).toContain('填写卖车车辆信息')
  expect(app.text()).toContain('每月租金')
  await app.tap('我要卖车')
  await app.tap('我要转租')
  expect(app.text()).toContain('填写转租车辆信息')
  await app.tap('我要卖车')

  // Called before the field in question is filled in, so the sequence of calls below pins the
  // order of the form's checks. Moving one call changes what the test demands.
  const missing = async (text: string) => {
    await app.tap('下一步')
    expect(app.text()).toContain(text)
  }
  await missing('请输入车辆标题')
  await app.type('车辆标题', '九成新厢货')
  // A series belongs to a brand, so its picker refuses to open before there is one.
  await app.tap('选择车系')
  expect(app.text()).toContain('请先选择品牌')
  await app.tap('选择品牌')
  await app.tap('青骓汽车')
  await app.tap('选择车系')
  await app.tap('.price-row')
  // Another brand drops the series that was picked under the first one, and the form must ask for
  // it again.
  await app.tap('选择品牌')
  await app.tap('凌驮汽车')
  await missing('请选择车系')
  await app.tap('选择车系')
  await app.tap('.price-row')
  await app.tap('选择车型')
  await app.tap('轻卡')
  await app.tap('确定')
  // Cancelling the picker takes back the type that was confirmed a moment ago, which is why 请选择车型
  // is still expected.
  await app.tap('选择车型')
  await app.tap('取消')
  await missing('请选择车型')
  await app.tap('选择车型')
  await app.tap('轻卡')
  await app.tap('确定')
  // The keys are walked in the order they are written, which must match the order of the checks:
  // 总质量 is asked for before it is typed, then 额定载质量, and so on.
  for (const [field, value] of Object.entries({
    总质量: '4495',
    额定载质量: '1495',
    续航里程: '300',
    货箱容积: '18.5',
  })) {
    await missing(`请输入${field}`)
    await app.type(field, value)
  }
  await missing('请输入全款价格')
  // A price of 0 counts as filled in: the next complaint is about the dimensions, not the price.
  await app.type('全款价格', '0')
  // Length and width alone aren't enough. The three dimensions share one message, which stays
  // until the height is there too.
  await app.type('长', '599')
  await app.type('宽', '210')
  await missing('请输入车长宽高')
  await app.type('高', '310')
  // The down payment has a field once instalments are ticked. Left empty it holds nothing up, as
  // the next tap reaches the second page.
  expect(app.text()).not.toContain('首付价格')
  await app.tap('可分期')
  expect(app.text()).toContain('首付价格')
  await app.tap('下一步')
  expect(app.text()).toContain('重要车辆信息')
  // The sale was tapped last, hence '0', and a new truck has no id to hand over.
  expect(app.query()).toEqual({ buy_sell: '0', ccarId: '' })
  await app.tap('发布')
  expect(app.text()).toContain('请输入表显里程')
})

// Truck 100 is for sale and truck 50 is a sublease. `sent` lists what submissionOf puts in place
// of the other way's fields, such as a monthlyRent of 0 for the sale or a fullPayment of 0 for the
// lease; `kept` names the fields that must equal the stored row.
test.each([
  {
    id: 100,
    sent: { salesType: '0', isInstalments: false, monthlyRent: 0, deposit: 0, periods: 0, rentBusinessName: '' },
    kept: ['fullPayment', 'dimensionsLength', 'isDavid'],
  },
  {
    id: 50,
    sent: { salesType: '1', isInstalments: '', fullPayment: 0, downPayment: 0, dimensionsLength: 0, isDavid: 1 },
    kept: ['monthlyRent', 'deposit', 'periods', 'rentBusinessName', 'contractPath'],
  },
] as const)('truck $id goes back to the review as it was', async ({ id, sent, kept }) => {
  const app = await openPage(`${FORM}?id=${id}`, { user: seller, holdBack: true })
  // The backend hands out its live row, which the submission may change, so the comparison needs a
  // deep copy made beforehand.
  const before = structuredClone(app.backend.find(trucks, id)!)
  await app.tap('下一步')
  // With the answer held back, the second tap falls while the first request is under way. The
  // expected list has one body, so that tap must not send another.
  const answer = app.hold('CarInfoSubmit')
  await app.tap('发布')
  await app.tap('.van-button--primary')
  await answer()
  expect(app.text()).toContain('信息已提交，正在审核中！')
  // The stored photos are expected as idInfo unchanged, since submissionOf looks up each path
  // among storedPhotos and returns the object found there.
  const { message, areaCrumb, areaName, drivingPath, photos: idInfo } = before
  const same = Object.fromEntries(kept.map(name => [name, before[name]]))
  const body = { ...same, ...sent, id, sellerId: 1, message, areaCrumb, areaName, drivingPath, idInfo }
  expect(app.sent('CarInfoSubmit').map(one => one.body)).toEqual([expect.objectContaining(body)])
})

test('a truck that was for sale is offered for its lease, which can’t end before it starts', async () => {
  const id = 100
  const app = await openPage(`${FORM}?id=${id}&buy_Sell=0`, { user: seller })
  // A copy, because comparing the live row with itself at the end would prove nothing.
  const before = { ...app.backend.find(trucks, id)! }
  await app.tap('我要转租')
  await app.type('每月租金', '3500')
  await app.type('押金', '7000')
  await app.type('租赁期数', '24')
  await app.tap('下一步')
  await app.type('表显里程', '6.5')
  await app.type('租赁商家名称', '深圳绿动租赁')
  await app.tap('发布')
  expect(app.text()).toContain('请选择租赁时间')
  // Neither call names a day, and the two dates that result are refused, as the end must be later
  // than the start.
  await app.choose('请选择租赁起始日期')
  await app.choose('租赁结束日期')
  await app.tap('发布')
  expect(app.text()).toContain('租赁结束日期须晚于起始日期')
  // Switching to the lease and typing its fields touches nothing stored until a submission goes
  // out.
  expect(app.sent('CarInfoSubmit')).toEqual([])
  expect(app.backend.find(trucks, id)).toEqual(before)
})

test('a price in 万 is exact to the yuan, and a down payment that is taken back is gone', async () => {
  const app = await openPage(`${FORM}?id=100`, {
    user: seller,
    // The stored truck starts with a down payment of 1.5, so there is something to take back. For
    // an edit submissionOf turns the emptied field into 0; for a new truck it would leave the
    // field undefined.
    prepare: ({ find }) => void Object.assign(find(trucks, 100)!, { isInstalments: true, downPayment: 1.5 }),
  })
  // 12.3456 万 are 123456 yuan, so rounding to fewer than four decimals would lose yuan. The
  // mileage below works alike: 6.5432 万 are 65432 km.
  await app.type('全款价格', '12.3456')
  await app.type('首付价格', '')
  await app.tap('下一步')
  await app.type('表显里程', '6.5432')
  await app.tap('发布')
  expect(app.sent('CarInfoSubmit').map(({ body }) => body)).toMatchObject([
    { fullPayment: 12.3456, downPayment: 0, workMileage: 6.5432 },
  ])
})

test('58000 万元 and 32000 万公里 are told in words, and asked about before they go on', async () => {
  const app = await openPage(`${FORM}?id=100`, { user: seller })
  await app.type('全款价格', '5.8')
  expect(app.text()).toContain('即58000元')
  // The slip this guards against is typing yuan into a field that counts in 万: 58000 万 are
  // 580,000,000 yuan, told as 5.8亿, where 5.8 was meant.
  await app.type('全款价格', '58000')
  expect(app.text()).toContain('约5.8亿元')
  await app.tap('下一步')
  expect(app.text()).toContain('全款价格填的是58000万元')
  await app.tap('返回修改')
  expect(app.text()).toContain('基础车辆信息')
  await app.type('全款价格', '5.8')
  await app.tap('下一步')
  await app.type('表显里程', '32000')
  expect(app.text()).toContain('约3.2亿公里')
  // The second page asks in the same way about its mileage, and going back to correct it must
  // leave the list of requests empty.
  await app.tap('发布')
  await app.tap('返回修改')
  expect(app.sent('CarInfoSubmit')).toEqual([])
  await app.type('表显里程', '3.2')
  await app.tap('发布')
  expect(app.sent('CarInfoSubmit').map(({ body }) => body)).toMatchObject([{ fullPayment: 5.8, workMileage: 3.2 }])
})

/** A new truck, up to the button that sends it. */
async function fillIn(app: TestApp) {
  await app.type('车辆标题', '九成新厢货')
  // The order matters: the series can't be picked before the brand, and the type picker needs its
  // 确定 to keep the choice.
  for (const what of ['选择品牌', '青骓汽车', '选择车系', '.price-row', '选择车型', '轻卡', '确定']) await app.tap(what)
  const facts = { 全款价格: '5.8', 长: '599', 宽: '210', 高: '310', 总质量: '4495', 额定载质量: '1495' }
  for (const [field, text] of Object.entries({ ...facts, 续航里程: '300', 货箱容积: '18.5' }))
    await app.type(field, text)
  await app.tap('下一步')
  await app.choose('上牌时间')
  await app.type('表显里程', '6.5')
  await app.choose('交强险过期时间')
  await app.choose('位置')
  await app.type('请填写详细地址(如:*街*号*)', '物流大道8号')
  for (const name of ['licence.jpg', 'front.jpg']) await addPhoto(app, name)
}
/**
 * Replaces the permission and the file picker on the shared device object, so that the tap yields
 * one small file of the given name. The name is its content as well.
 */
async function addPhoto(app: TestApp, name: string) {
  device.permission = async () => true
  device.pickFiles = async () => [new File([name], name, { type: 'image/jpeg' })]
  await app.tap('添加图片')
}

// An empty `ended` means the app keeps running; the other two restart it, on the second page or
// after a step back to the first.
test.each(['', 'on its second page', 'on its first page'])(
  'a truck whose answer got lost is there once (the app ended: %s)',
  async ended => {
    const app = await openPage(MARKET, { user: seller, holdBack: true })
    await navigateTo(FORM, { buy_Sell: 0 })
    await app.wait(1)
    await fillIn(app)
    // Counted before the send, so that the check at the end can tell one added row from two.
    const before = app.backend.rows(trucks).length
    // With 'unanswered' the backend stores the truck but the reply is lost. The form then has to
    // find it among the seller's trucks, by its name and cover, instead of sending it again.
    app.fail('CarInfoSubmit', 'unanswered', ...(ended ? (['andGone'] as const) : []))
    await app.tap('发布')
    if (ended) {
      if (ended.includes('first')) await app.back()
      // While it is unknown whether the truck arrived, its fields are locked on both pages, so
      // that what is searched for stays what was sent.
      expect(app.find('.form-fields--locked')).not.toBeNull()
      await app.restart()
      await app.reconnect()
    }
    expect(app.text()).toContain('信息已提交，正在审核中！')
    await app.tap('确定')
    expect([app.route(), app.backend.rows(trucks).length]).toEqual([MARKET, before + 1])
    // A new form must start empty: the draft goes once its truck is known to have arrived.
    await navigateTo(FORM, { buy_Sell: 0 })
    await app.wait(1)
    expect(app.text()).not.toContain('九成新厢货')
  },
)

test.each([true, false])('an edit whose answer got lost is found in the truck itself (arrived: %s)', async arrives => {
  const app = await openPage(`${FORM}?id=100`, { user: seller, holdBack: true })
  await app.type('全款价格', '5.55')
  await app.tap('下一步')
  await app.type('表显里程', '7.7')
  // 'unanswered' changes the truck and loses the reply, so reading truck 100 back shows the new
  // values and one request is enough. 'offline' never reaches the backend, so the second attempt
  // is needed.
  app.fail('CarInfoSubmit', arrives ? 'unanswered' : 'offline')
  await app.tap('发布')
  if (!arrives) {
    await app.wait(9000)
    await app.tap('再次提交')
  }
  expect(app.text()).toContain('信息已提交，正在审核中！')
  expect(app.sent('CarInfoSubmit')).toHaveLength(arrives ? 1 : 2)
  expect(app.backend.find(trucks, 100)).toMatchObject({ fullPayment: 5.55, workMileage: 7.7 })
})

test('no truck goes out without the photo that was still on its way when the phone ended the app', async () => {
  const app = await openPage(MARKET, { user: seller, holdBack: true })
  await navigateTo(FORM, { buy_Sell: 0 })
  await app.wait(1)
  await fillIn(app)
  // Held from here on, so the two photos of fillIn are already uploaded and back.jpg alone is
  // still on its way at the restart.
  const arrive = app.hold('UploadFile')
  await addPhoto(app, 'back.jpg')
  await app.restart()
  // The upload's answer comes after the restart and must not count as the missing photo.
  await arrive()
  expect(app.text()).toContain('1个文件没来得及上传，请重新添加')
  await app.tap('发布')
  expect(app.text()).toContain('有1个文件没来得及上传，不会一起提交')
  await app.tap('去添加')
  await addPhoto(app, 'back.jpg')
  expect(app.text()).not.toContain('没来得及上传')
  await app.tap('发布')
  // The photo that was added again is sent together with one uploaded before the restart.
  expect(app.sent('CarInfoSubmit').map(({ body }) => (body as SubmittedTruck).idInfo.length)).toEqual([2])
})

test('a down payment is part of the price', async () => {
  const app = await openPage(`${FORM}?id=100`, { user: seller })
  await app.type('全款价格', '5.8')
  await app.tap('可分期')
  // 5.9 of 5.8 is refused, while 5.8 of 5.8 below passes: the down payment may equal the price but
  // not exceed it.
  await app.type('首付价格', '5.9')
  await app.tap('下一步')
  expect(app.text()).toContain('首付价格不能高于全款')
  await app.type('首付价格', '5.8')
  await app.tap('下一步')
  expect(app.text()).toContain('重要车辆信息')
})
