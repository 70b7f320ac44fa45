/*
 * Checks what a tap on a tab does: it runs the tab's own action or opens its page, and does
 * neither for the current tab.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import PageTabs from './PageTabs.vue'

test('a tab with an action of its own does that, unless it is current', async () => {
  const taps: string[] = []
  const tabs = [
    { text: '市场', icon: 'wap-home-o', pagePath: 'calculator/pages/index/index' },
    { text: '发布车源', icon: 'add-o', tap: () => taps.push('发布') },
    { text: '我的', icon: 'user-o', pagePath: 'components/mine', tap: () => taps.push('我的') },
  ]
  const app = await openWith(() => () => h(PageTabs, { tabs, selected: 'components/mine', name: '二手车' }))
  await app.tap('我的')
  await app.tap('发布车源')
  // 我的 has an action too, but it is the selected tab, so only 发布 was recorded.
  expect(taps).toEqual(['发布'])
  await app.tap('市场')
  expect(app.route()).toBe('calculator/pages/index/index')
})
