/**
 * Builds a tab from its words, page and picture number: 1 gives tabbar-1.png as `icon` and
 * tabbar-1s.png as `activeIcon`.
 */
const tab = (text: string, pagePath: string, picture: number) => ({
  text,
  pagePath,
  icon: `/main_image/app-image/qmDriver/tabbar-${picture}.png`,
  activeIcon: `/main_image/app-image/qmDriver/tabbar-${picture}s.png`,
})

/** The driver's main pages; they replace one another. */
export const tabbarList = [
  tab('服务', '/qmDriver/pages/home/home', 1),
  tab('抢单列表', '/freight/pages/index/index', 3),
  tab('我的', '/qmDriver/pages/my/my', 2),
]
