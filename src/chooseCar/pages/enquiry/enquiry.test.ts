/*
 * Plays through the two enquiry forms, the general one and that of a store, from opening them to
 * the leads that the backend has stored. `open` signs a driver in, gives the phone a position and
 * comes to the form from another page, so that going back has somewhere to lead. Tests then change
 * city, model or dealers, often while a response is held back or made to fail. They compare the
 * stored leads and the requests sent with quotes taken from the backend's own catalogue.
 */
import { expect, test } from 'vitest'
import { dealer, LEAD } from '$ajax/dealer'
import { models } from '#backend/catalogue/cars'
import { dealers, quotesFor } from '#backend/catalogue/dealers'
import { smsCodes } from '#backend/content/account'
import { inquiries } from '#backend/content/dealer'
import type { Backend } from '#backend/index'
import { endSession } from '#backend/sessions'
import { openPage } from '#tests/openPage'
import { device, navigateTo, type QueryValues } from '@/runtime'
import { useStore } from '@/store'

const driver = 1001
const thanks = 'chooseCar/pages/enquiry/enquirySuccess'
const post = 'MoreInsertDealerInquiry'
const quotes = 'GetCarinquiryDealerList'

/** A driver in Shenzhen who comes to a form from another page. */
async function open(page: 'enquiry' | 'enquiry_plus', query: (backend: Backend) => QueryValues, city = '深圳市') {
  const app = await openPage(`${thanks}?displayType=2`, { user: driver })
  device.permission = async () => !!city
  device.position = async () => ({ latitude: 22.5431, longitude: 114.0579 })
  if (city) useStore().setLocation({ latitude: 22.54, longitude: 114.05, province: '广东省', city })
  await navigateTo(`chooseCar/pages/enquiry/${page}`, query(app.backend))
  await app.wait(1)
  return {
    ...app,
    // Reads the stored rows afresh at each call and turns their order round, so that leads compare
    // in the order in which the form lists its dealers. Leads about used trucks are left out.
    sentLeads: () =>
      app.backend
        .rows(inquiries)
        .filter(({ TypeID }) => TypeID !== LEAD.usedTruck)
        .toReversed(),
    // Looked up anew each time, so that a test reads the button as it stands now.
    button: () => app.find('footer .van-button')!,
  }
}

/**
 * The quotes for a model from dealers whose address names the city: what the form should find when
 * it asks for that city.
 */
const quotesIn = (backend: Backend, city: string, { carID }: { carID: number }) =>
  quotesFor(backend, backend.find(models, carID)!).filter(each => each.address.includes(city))
/** A model that is sold in both cities. */
const sold = (backend: Backend) =>
  backend.rows(models).find(model => ['深圳', '杭州'].every(city => quotesIn(backend, city, model).length > 1))!
const oneModel = (backend: Backend) => {
  const { carID, carName } = sold(backend)
  return { carID, carName, consultType: 1 }
}

test('each chosen dealer gets one lead, all in one request, however often the button is tapped', async () => {
  // The address names just the series, so the form picks a model itself; the test learns which
  // from the text on the page.
  const app = await open('enquiry', backend => ({ categoryId: sold(backend).seriesID, consultType: 1 }))
  const model = app.backend.rows(models).find(each => app.text().includes(each.carName))!
  const asked = quotesIn(app.backend, '深圳', model)
  expect(app.text()).toContain(`已选择${asked.length}家经销商`)

  await app.type('备注', '月底前提车')
  // The response is held so that the second tap falls while the first request is under way. One
  // request with one entry per dealer must be all that was sent.
  const arrive = app.hold(post)
  await app.tap('立即询底价')
  await app.tap('.van-button')
  await arrive()

  expect(app.sent(post)).toHaveLength(1)
  expect(app.sent(post)[0]!.body).toEqual(
    asked.map(quote => ({
      DealerId: quote.dealerId,
      CarId: model.carID,
      AreaName: '深圳',
      FullName: '老陈跑城配',
      Gender: true,
      wxID: driver,
      Mobile: '19900000001',
      Explain: '月底前提车',
      Inquirytype: '1',
      IP: 'app',
      DealTel: quote.dealerTel,
      TypeID: '1',
    })),
  )
  expect(app.route()).toBe(thanks)
  expect(app.query()).toEqual({ displayType: '1', cartype: '1', typeid: String(model.jiBie) })
})

test('another city: nobody is written to before its dealers are known', async () => {
  const app = await open('enquiry', backend => ({ ...oneModel(backend), dealerId: 1 }))
  // Holds the dealers of the new city back. Until they come, those of the old city must not be
  // written to, so the button is disabled and a tap on it leaves no lead.
  const arrive = app.hold(quotes)
  await app.tap('深圳市')
  await app.tap('浙江省')
  await app.tap('确认')
  expect(app.button()).toHaveProperty('disabled', true)
  await app.tap('立即询底价')
  expect(app.sentLeads()).toEqual([])

  // Nor does anybody wait for them for long: our staff place the lead, too.
  await app.wait(4000)
  expect(app.button()).toHaveProperty('disabled', false)

  await arrive()
  await app.tap('立即询底价')
  // The lists must agree in length and order, so the leads go to the dealers of Hangzhou and to
  // nobody else.
  const wanted = quotesIn(app.backend, '杭州', sold(app.backend)).map(each => each.dealerId)
  expect(app.sentLeads()).toMatchObject(wanted.map(DealerId => ({ DealerId, AreaName: '杭州' })))
})

test('a form that was begun before asks about the same model, in the same city', async () => {
  const query = (backend: Backend) => ({ categoryId: sold(backend).seriesID, consultType: 1 })
  const app = await open('enquiry', query, '')
  // Chooses the province, whose city becomes 杭州, and then the last model in the list, so that both
  // differ from what a new form would start with.
  for (const what of ['位置', '浙江省', '确认', '.model-field', '.choice:last-of-type']) await app.tap(what)
  const model = app.find('.model-field')!.textContent
  const asked = app.sent(quotes).at(-1)!.query
  expect(asked).toMatchObject({ AreaName: '杭州' })

  // Opens a second form while the first still lies beneath it. It must take over both choices: the
  // same model is shown and the last request for dealers has the same query.
  await navigateTo('chooseCar/pages/enquiry/enquiry', query(app.backend))
  await app.wait(1)
  expect(app.find('.model-field')!.textContent).toBe(model)
  expect(app.sent(quotes).at(-1)!.query).toEqual(asked)
  await app.tap('立即询底价')
  expect(app.sentLeads()[0]).toMatchObject({ CarId: Number(asked.CarID), AreaName: '杭州' })
})

// Here the form is left by going back, unlike in the test above, where it stayed open. A changed
// model or city alone is dropped without a question; a remark makes the form ask first, and that
// case ends there.
test.each([
  ['who has only looked at another model and city leaves unasked, and finds neither the next time', '', ''],
  ['who has written something is asked', '要冷藏的', '还没有保存'],
])('%s', async (_, remark, question) => {
  const query = (backend: Backend) => ({ categoryId: sold(backend).seriesID, consultType: 1 })
  const app = await open('enquiry', query)
  const first = app.find('.model-field')!.textContent
  for (const what of ['深圳市', '浙江省', '确认', '.model-field', '.choice:last-of-type']) await app.tap(what)
  expect(app.find('.model-field')!.textContent).not.toBe(first)
  if (remark) await app.type('备注', remark)
  await app.back()
  if (question) return expect(app.text()).toContain(question)
  expect(app.route()).toBe(thanks)
  await navigateTo('chooseCar/pages/enquiry/enquiry', query(app.backend))
  await app.wait(1)
  expect([app.find('.model-field')!.textContent, app.text()]).toEqual([first, expect.stringContaining('深圳市')])
})

test('a city without a dealer says so, and our staff get the lead', async () => {
  const app = await open('enquiry', oneModel)
  for (const name of ['深圳市', '西藏自治区', '确认']) await app.tap(name)
  expect(app.text()).toMatch(/当地暂无经销商.*工作人员会收到您的姓名和电话/s)
  await app.tap('立即询底价')
  // With no dealer to address, the lead is still stored once, with dealer 0 and no number to call.
  expect(app.sentLeads()).toMatchObject([{ DealerId: 0, DealTel: '' }])
})

test('models that are no longer sold are for their owners, not for those who ask for a price', async () => {
  // Carries the name out of the callback, which runs inside `open` and can return just the query.
  // The model must be marked as discontinued there, before the form loads its models.
  const old = { name: '' }
  const app = await open('enquiry', ({ rows }) => {
    const model = rows(models).findLast(each => each.seriesID === 1)!
    Object.assign(model, { stopProduction: 1 })
    old.name = model.carName
    return { categoryId: 1, consultType: 1 }
  })
  await app.tap('.model-field')
  expect(app.text()).not.toContain(old.name)
  await navigateTo('chooseCar/pages/wom_detail/wom_add', { id: 1 })
  await app.wait(1)
  await app.tap('请选择车型')
  expect(app.text()).toContain(old.name)
})

test('who asks from a county is found by the province', async () => {
  const app = await open('enquiry', oneModel)
  // The place chosen under 重庆市 is called just "县", which would find no dealer, so the request has
  // to name the province instead.
  for (const name of ['深圳市', '重庆市', '县', '确认']) await app.tap(name)
  expect(app.sent(quotes).at(-1)!.query.AreaName).toBe('重庆')
})

test('a phone that is slow to find itself keeps nobody waiting; its city counts when it comes', async () => {
  const app = await open('enquiry', oneModel, '')
  await app.back()
  const place = { latitude: 22.5431, longitude: 114.0579 }
  device.permission = async () => true
  // The position comes after nine seconds; `setTimeout` hands `place` to `resolve`. The form is
  // looked at after three seconds, when it still waits, after five, when it has given up waiting,
  // and after ten, when the late position has brought in the dealers of Shenzhen.
  device.position = () => new Promise(resolve => setTimeout(resolve, 9000, place))
  await navigateTo('chooseCar/pages/enquiry/enquiry', { ...oneModel(app.backend), dealerId: 21 })
  await app.wait(3000)
  expect(app.button()).toHaveProperty('disabled', true)
  await app.wait(2000)
  expect(app.button()).toHaveProperty('disabled', false)

  await app.wait(5000)
  await app.tap('立即询底价')
  // Dealer 21 came with the address and stands first; the certified ones follow.
  expect(app.sentLeads()).toMatchObject([21, 1, 41].map(DealerId => ({ DealerId, AreaName: '深圳' })))
})

test('a dealer chosen beforehand is asked once, together with the certified ones', async () => {
  // Dealer 21 is among the certified ones, too, so simply joining both would ask it twice.
  // Expected are 21, 1 and 41.
  const [certified, wanted] = [[1, 21, 41], 21]
  const app = await open('enquiry', backend => ({ ...oneModel(backend), dealerId: wanted }))
  await app.tap('立即询底价')
  expect(app.sentLeads().map(lead => lead.DealerId)).toEqual([wanted, ...certified.filter(id => id !== wanted)])
})

test('without certified dealers the first is chosen; with none chosen the lead is for our staff to place', async () => {
  const app = await open('enquiry', oneModel)
  // The form is already open with its certified dealers; changing the city makes it ask again, and
  // the new quotes have none.
  for (const dealer of app.backend.rows(dealers)) dealer.isCertified = 0
  await app.tap('深圳市')
  await app.tap('浙江省')
  await app.tap('确认')
  expect(app.text()).toContain('已选择1家经销商')
  await app.tap('已选择1家经销商')
  // Tapping the one chosen dealer takes the choice back. The form must accept that and send a lead
  // with dealer 0.
  await app.tap('.choice[aria-pressed="true"]')
  await app.tap('立即询底价')
  expect(app.sentLeads()).toMatchObject([{ DealerId: 0, DealTel: '' }])
})

test('a lost network costs no lead: dealers are looked for again, and the form keeps what was typed', async () => {
  const app = await open('enquiry', oneModel)
  // The failure hits one request: after the retry the three dealers are there and chosen.
  app.fail(quotes)
  await app.tap('深圳市')
  await app.tap('浙江省')
  await app.tap('确认')
  await app.tap('点击重试')
  expect(app.text()).toContain('已选择3家经销商')

  await app.type('备注', '要冷藏的')
  // When the response fails, the form can't know whether the leads arrived. It says so, and the
  // next tap asks for a confirmation before sending again. Three leads in the end, one per dealer,
  // show that the repeat stored them once.
  app.fail(post)
  await app.tap('立即询底价')
  expect(app.text()).toContain('可能已经成功')
  await app.tap('立即询底价')
  await app.tap('再次提交')
  expect(app.sentLeads()).toMatchObject([{ Explain: '要冷藏的' }, {}, {}])
})

// The form checks name and number itself, so nothing reaches the network.
test.each([
  ['', '19900000001', '请输入姓名'],
  ['老陈', '1990000', '请输入手机号码'],
])('"%s" with the number "%s" is sent to nobody', async (name, phone, text) => {
  const app = await open('enquiry', oneModel)
  await app.type('您的姓名', name)
  await app.type('手机号码', phone)
  await app.tap('立即询底价')
  expect(app.text()).toContain(text)
  expect(app.sent(post)).toEqual([])
})

test('without a position the whole country is asked, and a test drive is booked as one', async () => {
  const app = await open('enquiry', backend => ({ ...oneModel(backend), consultType: 3 }), '')
  // No area in the request means dealers from the whole country, while the lead says in words that
  // no place was given.
  expect(app.sent(quotes)[0]!.query.AreaName).toBe('')
  await app.tap('立即约试驾')
  expect(app.sentLeads()[0]).toMatchObject({ AreaName: '未提供地址', TypeID: '3' })
  expect(app.text()).toContain('预约试驾成功')
  // The page of thanks asks for no recommended models after a test drive.
  expect(app.sent('GetRecommendationCar')).toEqual([])
})

// `init` gives the model id that the address carries, `expected` the one in the lead. 0 stands for
// no model, and an id that the store doesn't offer must become 0 as well. An undefined id is
// different from 0: it makes the form take the first model offered.
test.each([
  ['the promoted model', (offered: number[]) => offered[2], (offered: number[]) => offered[2]],
  ['no model when it comes from none', () => 0, () => 0],
  ['no model when the store has stopped offering it', () => 999_999, () => 0],
  ['the first model for a visitor of the store', () => undefined, (offered: number[]) => offered[0]],
])('the store form sends its dealer one lead for %s', async (_, init, expected) => {
  const app = await open('enquiry_plus', () => ({ storeId: 7, accountType: 0 }))
  // Asks for the store's details directly, to learn its models and telephone number; this call
  // goes through the app that `open` has set up. The form is then left and opened again with the
  // model of this case.
  const detail = (await dealer.getDealerDetialByDealerId({ DealerId: 7, DealerType: '0' })).data!
  const offered = detail.wcarinfo!.map(car => car.carId)
  await app.back()
  await navigateTo('chooseCar/pages/enquiry/enquiry_plus', { storeId: 7, initSelectCarId: init(offered) })
  await app.wait(1)

  const arrive = app.hold(post)
  await app.tap('立即询底价')
  await app.tap('.van-button')
  await arrive()
  expect(app.sent(post)).toHaveLength(1)
  // Unlike the general form, this one sends the dealer's id as text and `TypeID` as a number;
  // `toMatchObject` tells the two apart.
  expect(app.sentLeads()).toMatchObject([
    { DealerId: '7', CarId: expected(offered), DealTel: detail.operatorVehicle!.tel, TypeID: 1, AreaName: '深圳' },
  ])
})

test('a visitor signs in first, and is led on to what they have asked about', async () => {
  const app = await openPage('chooseCar/pages/carDetails/carTypeDetails?id=11')
  await app.tap('询底价')
  // The list of dealers must not be asked for before the visitor has signed in.
  expect([app.route(), app.sent('GetCarinquiryDealerList')]).toEqual(['pages/user/login_page', []])
  await app.type('请输入手机号', '19900000001')
  await app.tap('获取验证码')
  // The code is read from the backend's rows, the last one being that of the request just made.
  await app.type('请输入验证码', app.backend.rows(smsCodes).at(-1)!.code)
  await app.tap('同意并继续')
  expect([app.route(), app.query().carID]).toEqual(['chooseCar/pages/enquiry/enquiry', '11'])
})

test('whoever asks in a session that has ended signs in again', async () => {
  const app = await open('enquiry', oneModel)
  // Ends the session on the backend alone: the app still holds its token and learns of the end
  // from the answer to the lead. The message stays for a while before the page changes, hence the
  // wait.
  endSession(app.backend, useStore().user_info.access_token!)
  await app.tap('立即询底价')
  expect(app.text()).toContain('登录失效')
  await app.wait(2000)
  expect(app.route()).toBe('pages/user/go_login_page')
})
