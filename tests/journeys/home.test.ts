/*
 * Goes from the sales ranking to a series, and then through a network that is first slow, then
 * gone, then back. What the page shows is compared with text read before the change: the top row
 * before another month is chosen, the first headline before the network goes. The second story
 * also records which calls are sent from then on, to tell what is fetched again from what is kept.
 */
import { expect } from 'vitest'
import { adverts } from '../../backend/content/home.ts'
import { journey } from '../journey.ts'

journey('from the sales ranking by another month and a vehicle type to a series', async phone => {
  const { page } = phone
  await phone.tap('销量榜')
  await phone.sees('新能源重卡销量')
  await phone.shot('sales-channel')
  await phone.tap('中面')
  await phone.isAt('pages/home/salesVolume')
  const rows = page.locator('.ranking__row')
  const newest = await rows.first().innerText()

  await phone.tap('选择月份')
  await phone.sees('确认')
  // the newest month stands last: one further up is the month before, at the year's start the year before
  const wheel = page.locator('.van-picker-column').nth(new Date().getMonth() === 1 ? 0 : 1)
  await wheel.locator('.van-picker-column__item--selected').locator('xpath=preceding-sibling::*[1]').tap()
  // Listening starts before the tap, or a quick answer would be missed.
  const answer = page.waitForResponse(/ListXq/)
  await phone.tap('确认')
  await answer
  await expect.poll(() => rows.first().innerText()).not.toBe(newest)

  await phone.tap('冷藏车')
  await phone.sees('进口冷藏车')
  await phone.shot('sales-ranking')
  const name = (await rows.first().locator('.one-line').innerText()).trim()
  await phone.tap('.ranking__row')
  await phone.isAt('chooseCar/pages/carDetails/carDetails')
  await phone.sees(name)
})

journey('a slow start, a lost network and its return leave the first channel fresh', async phone => {
  const { page, backend } = phone
  await phone.slowDown()
  await phone.reload()
  await phone.sees('找充电站')
  await phone.sees('询底价')
  const first = await page.locator('.news-item h3').first().innerText()
  await phone.tap('无人车')
  await phone.sees('一台车一天送六百件')

  const sent: string[] = []
  page.on('request', request => void sent.push(new URL(request.url()).pathname.split('/').at(-1)!))
  await phone.loseNetwork()
  await phone.sees('网络连接已断开')
  // One advert stays in the backend while the phone is offline, so a single picture later proves
  // that the adverts were fetched anew.
  backend.rows(adverts).splice(1)
  await phone.regainNetwork()
  await phone.sees(first)
  await expect.poll(() => page.locator('.adverts__picture').count()).toBe(1)
  expect(sent).toEqual(expect.arrayContaining(['GetCarAdList', 'GetIconInfoList', 'GetCarInquiryList']))
  expect(sent).not.toContain('GetIndexNewList')
  await phone.shot('home-again')
})
