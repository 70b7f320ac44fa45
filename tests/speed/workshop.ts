import type { Measure, Open, OwnMeasure } from '../bench.ts'

/** From "+" to the frame with the new sum, on a phone four times slower than this computer. */
async function newSum(open: Open): Promise<number> {
  const phone = await open({ as: 'workshop', at: 'maintenance/pages/workOrder/add?id=11' })
  await phone.tap('修改')
  await phone.sees('保存')
  const session = await phone.page.context().newCDPSession(phone.page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const times: number[] = []
  for (let run = 0; run < 7; run++) {
    const time = phone.page.evaluate(async () => {
      const sum = document.querySelector('.sum-bar .money')!
      const tapped = new Promise<number>(resolve =>
        addEventListener('click', ({ timeStamp }) => resolve(timeStamp), { capture: true, once: true }),
      )
      await new Promise(resolve =>
        new MutationObserver(resolve).observe(sum, { subtree: true, characterData: true, childList: true }),
      )
      await new Promise(requestAnimationFrame)
      await new Promise(resolve => setTimeout(resolve)) // the frame has been drawn by then
      return performance.now() - (await tapped)
    })
    await phone.tap('.line-row .van-stepper__plus')
    times.push(await time)
  }
  await phone.close()
  return Math.round(times.sort((a, b) => a - b)[3]!)
}

export default [
  {
    name: 'from the workshop’s figures to its workbench',
    as: 'workshop',
    at: 'maintenance/pages/index/index',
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
    as: 'workshop',
    at: 'maintenance/pages/stockentry/stockentry',
    list: 'GetDrStockentryList',
    rows: 1000,
    first: phone => phone.sees('待入库：'),
    act: phone => phone.tap('全选最大'),
    shows: '.count-bar .van-button__text',
    text: '1000',
    within: 100,
  },
] satisfies (Measure | OwnMeasure)[]
