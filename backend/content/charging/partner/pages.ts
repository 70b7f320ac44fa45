/*
 * Serves the partner's charge page and list of orders as plain HTML. The seq in the address finds
 * the visit, and the visit's startTime and endTime decide whether the page offers a start, shows a
 * running charge or shows the final bill. Forms post back to the same address; the handler changes
 * visit and pile together and redirects to the page. Energy and cost are worked out anew for each
 * view and stored nowhere.
 */
import { plain } from '../../../pictures/svg.ts'
import { content } from '../../../routes.ts'
import { now } from '../../../time.ts'
import type { World } from '../../../world.ts'
import { partnerPiles, partnerStations, priceNow } from './stations.ts'
import { energy, visits, type Visit } from './visits.ts'

/* The web pages of 快电, as far as a charge needs them. */

const style = `
  body { margin: 0; padding: 16px; font: 15px/1.6 system-ui, sans-serif; color: #1f2329; background: #eef6f1 }
  h1 { margin: 0 0 12px; font-size: 18px }
  section { margin-bottom: 12px; padding: 16px; background: #fff; border-radius: 10px }
  section a { color: inherit; text-decoration: none }
  p { margin: 0; color: #646a73 }
  b { display: block; font-size: 30px; font-variant-numeric: tabular-nums; color: #0b8457 }
  button { width: 100%; height: 48px; font-size: 17px; color: #fff; background: #0b8457; border: 0; border-radius: 24px }`

const page = (title: string, body: string) =>
  new Response(
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">` +
      `<title>${title}</title><style>${style}</style><h1>${title}</h1>${body}`,
    { headers: { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' } },
  )
const stranger = () => page('快电', '<section>链接已失效，请回到 App 重新打开</section>')
/**
 * The form has no action, so it posts to the address of the page itself and keeps its seq.
 */
const button = (does: string, text: string) =>
  `<form method="post"><input type="hidden" name="do" value="${does}"><button>${text}</button></form>`

/** Where it is and what it has cost so far. */
function charge(world: World, visit: Visit) {
  // Needs a visit with a pile. The charge handlers check for one, and the order list takes only
  // started visits, which have one.
  const pile = world.find(partnerPiles, visit.pile)!
  const station = world.find(partnerStations, pile.stationId)!
  // Before the start both times default to now, so this is about 0 kWh. Half an hour at 7 kW gives
  // 3.5 kWh, which at 1.24 yuan costs 4.34.
  const power = energy(visit, pile.power)
  return {
    pile,
    station,
    place: `${plain(station.stationName)}<p>${plain(pile.name)} · ${pile.power}kW</p>`,
    power: power.toFixed(2),
    cost: (power * (visit.price ?? 0)).toFixed(2),
  }
}

function chargePage(world: World, visit: Visit) {
  const { pile, station, place, power, cost } = charge(world, visit)
  const figures = `<section>已充电量（度）<b>${power}</b></section><section>费用（元）<b>${cost}</b></section>`
  // Tested before startTime, because a finished visit has both.
  if (visit.endTime) return page('充电已结束', `<section>${place}</section>${figures}<p>费用已由微信支付分扣除</p>`)
  if (visit.startTime) {
    // The figures are computed on the server, so the page reloads every three seconds to let them
    // grow; the final page has no such script.
    const renew = '<script>setTimeout(() => location.reload(), 3000)</script>'
    return page('充电中', `<section>${place}</section>${figures}${button('stop', '结束充电')}${renew}`)
  }
  const price = `<p>当前价格 ${priceNow(station).toFixed(2)} 元/度</p>`
  const start = pile.state === 'free' ? button('start', '开始充电') : '<p>充电桩正在使用中，请换一个</p>'
  return page('启动充电', `<section>${place}${price}</section>${start}`)
}

export default content(({ get, post }) => {
  get('/partner/charge', world => {
    const visit = world.find(visits, world.query.seq)
    return visit?.pile ? chargePage(world, visit) : stranger()
  })
  post<{ do: string }>('/partner/charge', world => {
    const visit = world.find(visits, world.query.seq)
    if (!visit?.pile) return stranger()
    const { pile, station } = charge(world, visit)
    // The conditions are checked again here, as the page may be stale: a second press, or a pile
    // taken since, changes nothing.
    if (world.body.do === 'start' && !visit.startTime && pile.state === 'free') {
      // The price is fixed at the start, so a charge that runs into the next period keeps it.
      Object.assign(visit, { startTime: now(), price: priceNow(station) })
      pile.state = 'busy'
    }
    // Ends a charge once only; a later press must not move endTime or free a pile that somebody
    // else is using by then.
    if (world.body.do === 'stop' && visit.startTime && !visit.endTime) {
      visit.endTime = now()
      pile.state = 'free'
    }
    // 303 makes the browser fetch the page with GET, so a reload doesn't send the form again.
    return new Response('', { status: 303, headers: { Location: world.request.url } })
  })

  get('/partner/orders', world => {
    // Any visit's seq will do, as it only tells whose orders to list. Visits without a startTime
    // are left out, among them the one made to open this list.
    const visitor = world.find(visits, world.query.seq)
    if (!visitor) return stranger()
    const rows = world
      .rows(visits)
      .filter(({ userId, startTime }) => userId === visitor.userId && startTime)
      .map(visit => {
        const { place, power, cost } = charge(world, visit)
        const state = visit.endTime ? `已支付 ${cost} 元` : '充电中'
        const time = visit.startTime!.replace('T', ' ')
        return `<section><a href="/partner/charge?seq=${visit.seq}">${place}<p>${time} · ${power} 度</p>${state}</a></section>`
      })
    return page('我的订单', rows.join('') || '<section>暂无订单</section>')
  })
})
