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
    await phone.sees(tab)
  }
})

journey('a page that needs the network says so, and opens when it is back', async phone => {
  phone.expectTrouble(/dynamically imported module|preload CSS/)
  await phone.loseNetwork()
  await phone.tap('选车')
  await phone.sees(/网络|请重试/)
  await phone.isAt(home)
  await phone.regainNetwork()
  await phone.tap('选车')
  await phone.isAt('pages/chooseCarIndex/chooseCarIndex')
})
