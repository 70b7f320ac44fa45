/*
 * Checks the invitation poster from both ends: the code on it earns money for an approved
 * registration, and the poster isn't saved if its download code can't be loaded.
 */
import { balanceOf } from '../../backend/content/rewards/ledger.ts'
import { expect } from 'vitest'
import { journey } from '../journey.ts'

const POSTER = 'perplePromotion/pages/share/share'

journey(
  "a friend registers with the poster's code, and once that is approved both have 5 yuan more",
  { user: 1001, at: POSTER, holdBack: true },
  async phone => {
    // Starts to listen before the tap, as the download could otherwise be over before anyone waits
    // for it.
    const saved = phone.page.waitForEvent('download')
    await phone.tap('保存图片')
    expect((await saved).suggestedFilename()).toMatch(/\.png$/)
    await phone.sees('保存成功')
    await phone.shot('poster')
    const [, code = ''] = /我的邀请码：(\d+)/.exec(await phone.text()) ?? []

    const friend = await phone.colleague({ at: 'pages/user/login_page?mode=register' })
    await friend.type('请输入手机号', '13800138000')
    await friend.tap('获取验证码')
    await friend.sees('验证码已发送')
    await friend.type('请输入验证码', phone.smsCode())
    await friend.type('设置密码', 'geheim123')
    await friend.type('邀请码', code)
    await friend.tap('我已阅读并同意')
    await friend.tap('注册')
    await friend.sees('好友的邀请已登记')

    // Taken after the friend has registered but before the approval, so the 5 yuan can only come
    // from the latter.
    const before = balanceOf(phone.backend, 1001, 'money')
    await phone.open('perplePromotion/pages/invite/invite')
    await phone.tap('我的邀请')
    await phone.page.locator('li', { hasText: '138****8000' }).getByText('审核中').waitFor()
    await phone.tap('关闭')
    phone.backend.approve()
    // The list is closed and opened again to show the new state.
    await phone.tap('我的邀请')
    await phone.page.locator('li', { hasText: '138****8000' }).getByText('5.00元').waitFor()
    expect(balanceOf(phone.backend, 1001, 'money')).toBe(before + 5)
  },
)

journey('no poster is saved without the code that leads to the app', { user: 1001 }, async phone => {
  phone.expectTrouble(/download\.png/)
  // Has to be in place before the poster is opened, or the picture might already have loaded.
  await phone.page.route('**/download.png', route => route.abort())
  await phone.open(POSTER)
  await phone.tap('保存图片')
  await phone.sees('保存失败')
})
