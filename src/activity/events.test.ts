/*
 * Follows the drivers' events from the list to sign-up, and the pages that show a film or an
 * outside address in a frame. The events' ids come from EVENTS and their rows from the backend's
 * table, so the tests depend on how that table is ordered. Frames are judged by their src alone.
 */
import { expect, test } from 'vitest'
import { driverActivities, driverSignUps, EVENTS } from '#backend/content/driverActivities'
import { keepFramesHere } from '#tests/frames'
import { openPage } from '#tests/openPage'

keepFramesHere()

const at = 'activity/pages/freight_driver_exchangeing'

test('a past event leads to the next one that can be joined', async () => {
  const app = await openPage(`${at}/freight_driver_exchangeing`)
  expect(app.sent('GetDriverActivityList')).toHaveLength(2)
  await app.tap('城配司机健康日，免费体检和颈椎理疗')
  expect(app.route()).toBe(`${at}/previou_review`)
  await app.tap('下届活动报名')
  expect(app.query()).toEqual({ activityid: String(EVENTS.open[0]) })
})

test('without a next one nobody is asked to join', async () => {
  const app = await openPage(`${at}/freight_driver_exchangeing`, {
    // Cuts the events that can still be joined off the front of the table, which works only as
    // long as they stand there first.
    prepare: ({ rows }) => void rows(driverActivities).splice(0, EVENTS.open.length),
  })
  await app.tap('城配司机健康日，免费体检和颈椎理疗')
  expect(app.query().isNowActivity).toBe('false')
  expect(app.text()).not.toContain('下届活动报名')
})

test('a driver signs up once, and hears why not a second time', async () => {
  const app = await openPage(`${at}/freight_driver_exchangeing`)
  const signUp = async () => {
    await app.tap('进入活动')
    await app.tap('立即报名')
    await app.type('姓名', '李师傅')
    await app.tap('请选择性别')
    await app.tap('女')
    await app.tap('确定')
    await app.type('手机号', '12800000003')
    await app.type('工作平台', '货拉拉')
    await app.type('车型和品牌', '微面')
    const send = () => app.tap('.sheet__foot .van-button')
    await send()
    expect(app.text()).toContain('手机号不正确')
    await app.type('手机号', '13800000003')
    await send()
  }
  await signUp()
  expect(app.text()).toContain('提交报名成功')
  expect(app.route()).toBe(`${at}/freight_driver_exchangeing`)
  await signUp()
  expect(app.text()).toContain('该手机号已报名，无需重复提交')
  expect(app.route()).toBe(`${at}/driver_exchangeing_detail`)
  // Two rounds leave one row, so the refused one stored nothing. 女 is stored as Gender 0.
  expect(app.backend.rows(driverSignUps)).toMatchObject([{ Gender: 0, Type: '1', Remake: '', Name: '李师傅' }])
})

test('a film at an address of another form leaves the picture and the text', async () => {
  const film = await openPage(`${at}/previou_review?activityid=${EVENTS.withFilm}`)
  expect(film.find('iframe')?.getAttribute('src')).toContain('/iframe/player.html?vid=depot')
  const picture = await openPage(`${at}/previou_review?activityid=${EVENTS.strangeFilm}`)
  expect(picture.find('iframe')).toBeNull()
  expect(picture.text()).toContain('活动介绍')
  expect(picture.all('.banner img')).toHaveLength(1)
})

test('only web addresses are opened, with their packed query', async () => {
  // Gives undefined when the page has no iframe, which is what a refused address must lead to.
  const frame = async (address: string) => (await openPage(address)).find('iframe')?.getAttribute('src')
  // The query unpacks to "k|v,m|n"; "|" turns into "=" and "," into "&", and the pairs follow
  // "?1", giving ?1&k=v&m=n.
  expect(await frame('activity/pages/webview2/webview2?url=https%3A%2F%2Fv.example%2Fa&query=k%7Cv%2Cm%7Cn')).toBe(
    'https://v.example/a?1&k=v&m=n',
  )
  expect(await frame('activity/pages/webview/webview?url=javascript%3Aalert(1)')).toBeUndefined()
  expect(await frame(`${at}/web_view_news?url=https%3A%2F%2Fv.example%2Fa`)).toBe('https://v.example/a')
})
