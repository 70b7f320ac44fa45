/*
 * Drives the vehicle catalogue from its tab: down to a model and a price request, into a brand
 * page, and through a long list to its end. Expected names and counts are read from the backend's
 * own rows at run time, so the steps follow the data instead of repeating it. The first walk ends
 * by comparing stored leads with the dealers that should have got one.
 */
import { expect } from 'vitest'
import { models, series } from '../../backend/catalogue/cars.ts'
import { quotesFor } from '../../backend/catalogue/dealers.ts'
import { inquiries, USED_TRUCK } from '../../backend/content/dealer.ts'
import { journey } from '../journey.ts'

const tab = 'pages/chooseCarIndex/chooseCarIndex'

journey(
  'a driver goes from the catalogue to a model and asks its dealers for a price',
  { user: 1001, at: tab },
  async phone => {
    const { rows } = phone.backend
    const model = rows(models).find(each => each.seriesID === 1 && !each.stopProduction)!
    await phone.tap('青骓E5')
    await phone.tap(model.carName)
    await phone.isAt('chooseCar/pages/carDetails/carTypeDetails')
    await phone.tap('询底价')
    await phone.isAt('chooseCar/pages/enquiry/enquiry')
    await phone.sees(/已选择\d+家经销商/)
    await phone.tap('立即询底价')
    await phone.isAt('chooseCar/pages/enquiry/enquirySuccess')
    await phone.sees('相似电车')

    const dealers = quotesFor(phone.backend, model).filter(quote => quote.isCertified)
    const leads = rows(inquiries).filter(({ TypeID }) => TypeID !== USED_TRUCK)
    // Both sides are sorted because the order of the leads doesn't matter. A dealer left out,
    // asked twice or not certified would make the lists differ.
    expect(leads.map(lead => lead.DealerId).toSorted()).toEqual(dealers.map(quote => quote.dealerId).toSorted())
    expect(leads.length).toBeGreaterThanOrEqual(3)
  },
)

journey('a brand is picked by its letter, and its page opens once', { at: tab }, async phone => {
  await phone.tap('更多品牌')
  await phone.tap('川骐汽车')
  await phone.isAt('chooseCar/pages/brandDetails/brandDetails')
  await phone.sees('品牌介绍')
  await phone.tap('全国')
  await phone.tap('广州市')
  await phone.sees(/^广州.*公司$/)
  await phone.lacks(/^武汉.*公司$/)

  // After a reload the page has to rebuild itself from its address. One step back must then reach
  // the tab, which shows that the brand page was opened a single time.
  await phone.reload()
  await phone.sees('川骐城运 Plus')
  await phone.back()
  await phone.isAt(tab)
  await phone.sees('更多品牌')
})

journey('the whole catalogue scrolls, and pictures come as they come near', { at: tab }, async phone => {
  const { page, backend } = phone
  const pictures = new Set<string>()
  // Listening starts before the level is chosen, so no picture request of the list is missed. The
  // set keeps an address once, however often it is asked for.
  page.on('request', request => request.url().includes('/uploads/car/') && pictures.add(request.url()))
  await phone.tap('中面')
  await phone.slowDown()
  const own = backend.rows(series).filter(each => each.levelId === 42 && !each.stopProduction)
  const last = own.at(-1)!
  // Fewer items in the page than series in the data means that the list is drawn in parts, so the
  // last name can't be there yet.
  expect(await page.locator('.car-series-item').count()).toBeLessThan(own.length)
  await phone.lacks(last.seriesName)
  await page.locator('.page:not(.covered) .page__scroll').evaluate(async area => {
    // Starting at -1 lets the loop run at scrollTop 0. It ends once a step no longer moves the
    // area: with an end at 950 it passes 0, 400, 800 and 950, then stops. The four frames give the
    // list time to draw more before the next step.
    for (let before = -1; before < area.scrollTop;) {
      before = area.scrollTop
      area.scrollBy({ top: 400 })
      for (let frame = 0; frame < 4; frame++) await new Promise(requestAnimationFrame)
    }
  })
  await phone.sees(last.seriesName)
  await expect.poll(() => [...pictures].some(url => url.includes(`~${last.seriesID}~`))).toBe(true)
})
