/*
 * Lists two timings as data: the tap that opens the login page, and a home tab with 5,000 news.
 */
import type { Measure } from '../bench.ts'

export default [
  {
    name: 'a loaded page after a tap',
    at: 'pages/user/go_login_page',
    // Ends where it began, because `act` taps the same button on that page.
    first: async phone => {
      await phone.tap('登录 / 注册')
      await phone.isAt('pages/user/login_page')
      await phone.back()
      await phone.isAt('pages/user/go_login_page')
    },
    act: phone => phone.tap('登录 / 注册'),
    shows: '.page:nth-of-type(2) .page__scroll',
    within: 100,
  },
  {
    name: 'a page of 5,000 news on the home tab',
    reply: '/api/Index/GetIndexNewList',
    rows: 5000,
    within: 130,
    frame: 50,
  },
] satisfies Measure[]
