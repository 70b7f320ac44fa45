/*
 * Runs the certificate pages of seller 1 against the test backend, from the list that shows which
 * papers are bound to the two forms behind it. Both forms are filled in step by step, with a
 * submission before each step, so the first thing still missing has to be named. The tests then
 * read what was sent and, for the store, follow the state from submission through approval.
 */
import { expect, test } from 'vitest'
import { sellers } from '#backend/content/trucks/sellers'
import { openPage } from '#tests/openPage'
import { device, navigateTo } from '@/runtime'

/**
 * Replaces the device's file chooser until the next call. The content of each file is its own
 * name, so two picked photos differ.
 */
const pick = (...names: string[]) =>
  (device.pickFiles = async () => names.map(name => new File([name], name, { type: 'image/jpeg' })))
const open = () =>
  openPage('towhandcar/pages/rzmanager/rzmanager', {
    user: 1033,
    holdBack: true,
    // Clears both marks of the seller, so that neither certificate counts as granted when the page
    // opens.
    prepare: ({ find }) => void Object.assign(find(sellers, 1)!, { isBusiness: false, isShop: false }),
  })

test('a certified seller isn’t asked for their papers while the network is lost', async () => {
  const app = await openPage('towhandcar/pages/index/index', { user: 1033 })
  app.fail('etUserDetialById')
  await navigateTo('towhandcar/pages/rzmanager/rzmanager')
  await app.wait(1)
  // With the seller's details missing, the page must leave the state open instead of taking it for
  // uncertified.
  expect(app.text()).toContain('绑定身份证')
  expect(app.text()).not.toContain('去认证')
  await app.leaveAndReturn()
  expect(app.text()).toContain('已绑定')
})

test('a store is certified with the photos of each place, in their order', async () => {
  const app = await open()
  await app.tap('门店认证')
  await app.tap('提交')
  expect(app.text()).toContain('请填写门店位置')
  await app.type('门店位置', '深圳市宝安区物流大道8号')
  await app.type('门店面积', '86.5')
  for (const [place, names] of Object.entries({ 门店照片: ['a', 'b'], 前台照片: ['c'], 维修照片: ['d', 'e'] })) {
    // Submitting before the photos are added shows that the form asks for the places in the order
    // of these keys.
    await app.tap('提交')
    expect(app.text()).toContain(place)
    pick(...names)
    // The places share one button text, so the index tells whose button is tapped.
    await app.tap('添加图片', place === '门店照片' ? 0 : place === '前台照片' ? 1 : 2)
  }
  await app.tap('提交')
  expect(app.text()).toContain('信息已提交，正在审核中！')
  await app.tap('确定')

  // Splits the photos off, so that the other fields can be compared exactly and an extra one would
  // fail.
  const { idInfo, ...told } = app.sent('addSellerShop')[0]!.body as { idInfo: { photoUrl: string }[] }
  expect(told).toEqual({ sellerId: 1, shopAddr: '深圳市宝安区物流大道8号', shopSize: '86.5' })
  expect(idInfo).toMatchObject([{ accountType: 9 }, { accountType: 10 }, { accountType: 11 }])
  // The photos of one place travel as one text joined by commas: two, one and two addresses, as
  // picked above.
  expect(idInfo.map(({ photoUrl }) => photoUrl.split(',').length)).toEqual([2, 1, 2])

  // Submitting alone changes nothing in the list; only the approval does, once the page is entered
  // again.
  expect(app.text()).toMatch(/门店认证 ?去认证/)
  app.backend.approve()
  await app.leaveAndReturn()
  expect(app.text()).toMatch(/门店认证 ?已绑定/)
})

test('a licence is sent once all of it is there, and a refusal loses none of it', async () => {
  const app = await open()
  await app.tap('营业执照认证')
  for (const [field, text] of [
    ['公司名称', '深圳小萌二手车行'],
    ['注册号', '91440300MA5F00001X'],
    ['公司地址', '深圳市宝安区'],
  ]) {
    await app.tap('提交')
    expect(app.text()).toContain(`请输入${field}`)
    // The company name's placeholder is longer than the name in its message, hence the exception.
    await app.type(`请输入${field === '公司名称' ? '营业执照公司名称' : field}`, text!)
  }
  await app.tap('提交')
  // The empty list covers the three submissions in the loop as well: none of them reached the
  // backend.
  expect([app.text(), app.sent('addSellerCompany')]).toEqual([expect.stringContaining('请上传营业执照'), []])
  pick('licence')
  await app.tap('添加图片')
  app.fail('addSellerCompany')
  await app.tap('提交')
  // Nothing is typed or picked between the two taps, so equal bodies below prove that the form
  // kept its content.
  await app.tap('提交')
  await app.tap('确定')
  expect(app.route()).toBe('towhandcar/pages/rzmanager/rzmanager')
  const [first, second] = app.sent('addSellerCompany')
  expect(second!.body).toEqual(first!.body)
  expect(second!.body).toMatchObject({ sellerId: 1, companyName: '深圳小萌二手车行', companyCert: expect.any(String) })
})
