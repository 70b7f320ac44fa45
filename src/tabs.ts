import type { Tab } from '@/runtime/tabs'
import { useStore } from '@/store'

const MY_CENTER = 'pages/my/my_center'
const SIGN_IN = 'pages/user/go_login_page'

/** The tab bar; the fourth tab is the user's own, or the way to become one. */
export function tabs(): Tab[] {
  const mine = useStore().signedIn
  return [
    { text: '首页', route: 'pages/home/home', icon: 'wap-home-o', activeIcon: 'wap-home' },
    { text: '经验', route: 'pages/experience/experience', icon: 'comment-o', activeIcon: 'comment' },
    { text: '选车', route: 'pages/chooseCarIndex/chooseCarIndex', icon: 'logistics', activeIcon: 'logistics' },
    {
      text: mine ? '我的' : '未登录',
      route: mine ? MY_CENTER : SIGN_IN,
      others: [MY_CENTER, SIGN_IN],
      icon: 'user-o',
      activeIcon: 'manager',
    },
  ]
}
