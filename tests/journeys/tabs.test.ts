/*
 * Moves between pages while the network or the user's fingers get in the way, and checks where the
 * app ends up. Failures are brought about by blocking requests or cutting the network, and the
 * trouble they cause is announced first with a pattern. Each block is lifted before the journey
 * expects the page or question to come.
 */
import { journey } from '../journey.ts'

const home = 'pages/home/home'

journey('the four tabs and back, then a reload on each', async phone => {
  await phone.isAt(home)
  for (const [tab, route] of [
    ['经验', 'pages/experience/experience'],
    ['选车', 'pages/chooseCarIndex/chooseCarIndex'],
    ['未登录', 'pages/user/go_login_page'],
    ['首页', home],
  ] as const) {
    await phone.tap(tab)
    await phone.isAt(route)
    await phone.reload()
    await phone.isAt(route)
    // The third tab is looked for as "未登录", because nobody is signed in here.
    await phone.sees(tab)
  }
})

journey('a page that needs the network says so, and opens when it is back', { knowsApp: false }, async phone => {
  phone.expectTrouble(/dynamically imported module|preload CSS/)
  await phone.loseNetwork()
  await phone.tap('选车')
  await phone.sees(/网络|请重试/)
  await phone.isAt(home)
  await phone.regainNetwork()
  await phone.tap('选车')
  await phone.isAt('pages/chooseCarIndex/chooseCarIndex')
  await phone.sees('品牌')
})

journey('a shared link whose page the network does not bring says so, and opens with the next try', async phone => {
  phone.expectTrouble(/net::ERR_FAILED|dynamically imported module/)
  // Just this page's scripts are blocked, so the app itself can start and say what is wrong.
  await phone.page.route(/forget_password.*js/, route => route.abort())
  await phone.open('pages/user/forget_password')
  await phone.sees('页面没有加载出来，请检查网络')
  await phone.page.unrouteAll()
  await phone.tap('重新加载')
  await phone.sees('新密码')
})

journey(
  'a double tap on "back" goes back once',
  { user: 1001, at: 'pages/my/my_center', before: page => page.emulateMedia({ reducedMotion: 'no-preference' }) },
  async phone => {
    await phone.tap('设置')
    await phone.tap('服务协议')
    await phone.isAt('pages/servicePolicy/servicePolicy')
    // While the page still slides in, its back button moves, and the place measured below would be
    // wrong.
    await phone.page.waitForFunction(() => !document.querySelector('.page-enter-active'))
    // A leave of one second gives the second tap time to fall within it.
    await phone.page.addStyleTag({ content: '.page-leave-active { transition-duration: 1s !important }' })
    const { x, y, width, height } = (await phone.page.locator('.page:not(.covered)').getByLabel('返回').boundingBox())!
    // Taps a fixed point on the screen, whatever lies there, where a locator would first look for
    // its button again.
    const tap = () => phone.page.touchscreen.tap(x + width / 2, y + height / 2)
    await tap()
    await phone.page.locator('.page-leave-active').waitFor()
    await tap()
    await phone.page.locator('.page-leave-active').waitFor({ state: 'detached' })
    // Two steps back would have ended on my_center, where the journey began.
    await phone.isAt('my/pages/mySet/mySet')
  },
)

journey(
  'a question that the network kept away comes with it',
  { user: 1001, at: 'my/pages/mySet/mySet', before: page => page.route(/Dialogs/, route => route.abort()) },
  async phone => {
    phone.expectTrouble(/Dialogs/)
    await phone.tap('退出登录')
    await phone.sees('请检查网络连接')
    await phone.page.unroute(/Dialogs/)
    // The question must come by itself once the network returns, as "退出登录" is not tapped again.
    await phone.loseNetwork()
    await phone.regainNetwork()
    await phone.sees('确定退出登录吗？')
  },
)
