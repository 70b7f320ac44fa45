/*
 * Narrows a list of driving restrictions by keyword, by city and by the truck's own measures, with
 * a look at one of them on the map in between. The keyword is cleared before the truck's filter is
 * tried, so that each is judged alone.
 */
import { expect } from 'vitest'
import { journey } from '../journey.ts'

journey(
  'where a truck may not drive: at home, in another city, on the map, and what of it is for this one',
  {
    user: 1001,
    at: 'pages/my/my_center',
    async before(page) {
      await page.context().grantPermissions(['geolocation'])
      await page.context().setGeolocation({ latitude: 22.5459, longitude: 114.0528 })
    },
  },
  async phone => {
    const { page } = phone
    const list = page.locator('.page:not(.covered) .paging-list__rows')
    await phone.tap('查限行')
    await phone.sees('深圳市')
    await phone.type('请输入道路关键词', '高峰')
    await page.keyboard.press('Enter')
    // Old rows may stay until the new answer arrives, so the text is read again and again.
    await expect.poll(() => list.innerText()).not.toContain('重型货车禁行')
    await phone.tap('深圳市')
    await phone.type('搜索', '武汉')
    await phone.tap('武汉市', 1) // the list lies below what was found
    await phone.sees('中心城区货车高峰限行')
    await phone.shot('restrictions')

    await phone.tap('中心城区货车高峰限行')
    await phone.isAt('car/pages/regulationsDetail/regulationsDetail')
    await phone.sees(/合围区域内的所有道路/)
    // Leaflet draws shapes on this canvas; without the wait, the picture could show a bare map.
    await page.locator('.leaflet-overlay-pane canvas').first().waitFor()
    await phone.shot('restriction')
    await phone.back()

    await phone.tap('添加车辆信息')
    await phone.type('输入车牌', 'D12345')
    await phone.choose('货车类型', '小型货车')
    for (const [field, size] of Object.entries({
      总质量: '4.5',
      核定载质量: '1.5',
      车长: '5.9',
      车宽: '2',
      车高: '2.8',
    }))
      await phone.type(field, size)
    await phone.choose('轴数', '2轴')
    await phone.tap('完成')
    await phone.isAt('car/pages/regulations/regulations')
    // With 高峰 still in the field the heavy-truck rule would be missing anyway, and the filter
    // below would prove nothing.
    await phone.type('请输入道路关键词', '')
    await page.keyboard.press('Enter')
    await phone.sees(/重型货车禁行/)
    // The button names its present state, so tapping 已关闭过滤 turns the filter on, and the
    // heavy-truck rule has to go for this small truck.
    await phone.tap('已关闭过滤')
    await expect.poll(() => list.innerText()).not.toContain('重型货车禁行')
    await phone.shot('restrictions-for-me')
    await phone.tap('已开启过滤')
    await phone.sees(/重型货车禁行/)
  },
)
