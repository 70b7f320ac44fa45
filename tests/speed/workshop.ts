/*
 * Times the workshop pages, partly as plain entries and partly with runs of their own. Those open
 * a page, wait until it is ready and pass it to `untilSeen`, which taps the same thing again and
 * again and measures from the click to the drawn change. It also closes the phone, so its callers
 * don't.
 */
import type { Backend } from '../../backend/index.ts'
import { repeatRows, slow, type Measure, type Open, type OwnMeasure } from '../bench.ts'
import type { Phone } from '../phone.ts'

/** From a tap to the frame with what it changes on the page, on the phone of all lines. */
async function untilSeen(phone: Phone, tap: string, changes: string): Promise<number> {
  await slow(phone.page)
  const times: number[] = []
  for (let run = 0; run < 7; run++) {
    // Sent to the page before the tap, so that both the click listener and the observer are in
    // place in time.
    const time = phone.page.evaluate(async selector => {
      // Capturing on the window hears the click before handlers further in, and `timeStamp` runs
      // on the same clock as `performance.now()`.
      const tapped = new Promise<number>(resolve =>
        addEventListener('click', ({ timeStamp }) => resolve(timeStamp), { capture: true, once: true }),
      )
      const all = { subtree: true, characterData: true, childList: true }
      // The element must exist already. Changes of text and children count, changes of attributes
      // don't, so a tap that alters only a class would leave this waiting.
      await new Promise(resolve => new MutationObserver(resolve).observe(document.querySelector(selector)!, all))
      await new Promise(requestAnimationFrame)
      await new Promise(resolve => setTimeout(resolve)) // the frame has been drawn by then
      return performance.now() - (await tapped)
    }, changes)
    await phone.tap(tap)
    times.push(await time)
  }
  await phone.close()
  // The fourth of seven sorted times is the median.
  return Math.round(times.sort((a, b) => a - b)[3]!)
}
async function newSum(open: Open): Promise<number> {
  const phone = await open({ as: 'workshop', at: 'maintenance/pages/workOrder/add?id=11' })
  await phone.tap('修改')
  await phone.sees('保存')
  // Each tap adds one to the first line's number, which changes the sum.
  return untilSeen(phone, '.line-row .van-stepper__plus', '.sum-bar .money')
}
async function everyLine(open: Open): Promise<number> {
  // Lengthens the list in the backend before the page asks for it.
  const prepare = (backend: Backend) => repeatRows(backend, 'GetDrStockentryList', 1000)
  const phone = await open({ as: 'workshop', at: 'maintenance/pages/stockentry/stockentry', prepare })
  await phone.sees(/待入库：/)
  // Seven taps on the same button, and each has to change the button text in the bar.
  return untilSeen(phone, '全选最大', '.count-bar .van-button__text')
}

export default [
  {
    name: 'from the workshop’s figures to its workbench',
    as: 'workshop',
    at: 'maintenance/pages/index/index',
    // Visits the workbench and returns to the figures, so the timed tap starts there.
    async first(phone) {
      await phone.tap('工作台')
      await phone.tap('统计')
      await phone.sees('总产值(元)')
    },
    act: phone => phone.tap('工作台'),
    shows: '.door-tiles--titled',
    within: 100,
  },
  {
    name: 'an order of 30 labour lines and 60 parts',
    as: 'workshop',
    at: 'maintenance/pages/workOrder/add?id=11',
    reply: 'GetTotalOrderDetail',
    shows: '.line-row h4',
    within: 100,
  },
  {
    name: 'one more, in an order of 30 labour lines and 60 parts',
    within: 100,
    run: newSum,
  },
  {
    name: '1,000 lines that are still to come',
    as: 'workshop',
    at: 'maintenance/pages/stockentry/stockentry',
    reply: 'GetDrStockentryList',
    rows: 1000,
    frame: 50,
  },
  {
    name: 'all of 1,000 lines at once',
    within: 100,
    run: everyLine,
  },
] satisfies (Measure | OwnMeasure)[]
