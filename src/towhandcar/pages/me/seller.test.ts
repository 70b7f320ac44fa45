/*
 * Checks the personal page for a seller, for a member who sells nothing and for a buyer without a
 * nickname, by its text and by where its entries lead.
 */
import { expect, test } from 'vitest'
import { sellers } from '#backend/content/trucks/sellers'
import { openPage } from '#tests/openPage'
import { useStore } from '@/store'

const ME = 'towhandcar/pages/me/me'

test('a seller sees what is still to be certified, and gets there', async () => {
  const app = await openPage(ME, {
    user: 1033,
    // With the business licence done and the identity card not, two of the three certifications
    // are open: the card and the shop.
    prepare: ({ find }) => void Object.assign(find(sellers, 1)!, { isAuthentication: false, isBusiness: true }),
  })
  expect(app.text()).toMatch(/卖家 ?袁野 ?19900000033/)
  expect(app.text()).toMatch(/还有 ?2 ?个未认证/)
  // Loading the page also leaves the seller's id in the store.
  expect(useStore().user_info.sellerId).toBe(1)
  await app.tap('认证管理')
  expect(app.text()).toMatch(/绑定身份证 ?去认证 ?营业执照认证 ?已绑定 ?门店认证 ?去认证/)
})

test('whoever sells nothing is told so; the seller’s doors stay', async () => {
  const app = await openPage(ME, { user: 1001 })
  expect(app.text()).toContain('您还不是卖家')
  expect(app.text()).not.toContain('未认证')
  await app.tap('个人信息')
  expect(app.route()).toBe('towhandcar/pages/applymai/applymai')
})

test('a buyer without a nickname goes by their account', async () => {
  const app = await openPage('towhandcar/pages/login/login', { user: 1005 })
  // Changed while the page is open, so its text must follow the store.
  useStore().UpdataUserInfo({ ...useStore().user_info, wxnickName: '', account: 'zv_1005', fans: 3 })
  await app.wait(0)
  expect(app.text()).toMatch(/zv_1005 0关注\s3粉丝/)
})
