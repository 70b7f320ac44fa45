/*
 * Serves a page of QR codes that stand in for the stickers on charging piles, so a charge can be
 * started without one. Own and partner piles are brought to one shape, station, pile and code
 * text, then grouped by station name and drawn as pictures. The page is built from the world's
 * rows at each request, so pile states and unused card keys are those of that moment.
 */
import qrcode from 'qrcode-generator'
import { plain } from '../../pictures/svg.ts'
import { content } from '../../routes.ts'
import type { World } from '../../world.ts'
import { cards } from './bills.ts'
import { stateOf } from './charges.ts'
import { partnerCodes } from './partner/stations.ts'
import { codeOf, piles, stations } from './stations.ts'

interface Shown {
  station: string
  pile: string
  code: string
}

/** A code as a GIF, which a phone can save and read again. */
export function drawCode(text: string): string {
  // Type 0 lets the library pick the smallest code that holds the text; the data must be added
  // before make lays it out.
  const drawn = qrcode(0, 'M')
  drawn.addData(text)
  drawn.make()
  // Six pixels a module and a margin of 24 pixels, which is the four modules of blank edge that a
  // QR reader expects.
  return drawn.createDataURL(6, 24)
}

/**
 * Indexed by the number from stateOf: 1 and 2 read the same, since a pile with its cable plugged
 * in is still free.
 */
const states = ['离线', '空闲', '空闲', '使用中', '故障']
/**
 * The ids follow from how stations are numbered: source * 1000 + 1 is the first station of the
 * first city, so 2001 is an own one and 4001 one of 小桔.
 */
const ownCodes = (world: World): Shown[] =>
  [2001, 4001].flatMap(id =>
    world
      .rows(piles)
      .filter(({ stationId }) => stationId === id)
      .slice(0, 6)
      .map(pile => ({
        station: world.find(stations, id)!.stationName,
        pile: `${pile.connectorName} ${pile.power}kW · ${states[stateOf(world, pile)]}`,
        code: codeOf(pile),
      })),
  )

const style = `
  body { margin: 0 auto; padding: 20px; max-width: 900px; font: 15px/1.5 system-ui, sans-serif; color: #1a1c20 }
  h2 { margin: 28px 0 8px; font-size: 17px }
  div { display: grid; grid-template-columns: repeat(auto-fill, minmax(150px, 1fr)); gap: 12px }
  a { padding: 8px; font-size: 13px; color: inherit; text-align: center; text-decoration: none; border: 1px solid #e4e7eb; border-radius: 8px }
  img { display: block; width: 100%; image-rendering: pixelated }`

export default content(({ get }) => {
  get('/main_image/charging/codes.html', world => {
    const all = [...ownCodes(world), ...partnerCodes(world)]
    // The Set keeps each name once, in order of first appearance; stations that shared a name
    // would share a heading.
    const body = [...new Set(all.map(({ station }) => station))].map(name => {
      const drawn = all
        .filter(({ station }) => station === name)
        .map(({ pile, code }) => {
          const picture = drawCode(code)
          return `<a href="${picture}" download="${plain(pile)}.gif"><img src="${picture}" alt="">${plain(pile)}</a>`
        })
      return `<h2>${plain(name)}</h2><div>${drawn.join('')}</div>`
    })
    // A used card drops out at the next load, which no-store keeps from coming out of a cache;
    // with none left the page says so.
    const keys = world.rows(cards).filter(({ isUsed }) => !isUsed)
    return new Response(
      `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">` +
        `<title>充电桩二维码</title><style>${style}</style><h1>充电桩二维码</h1>` +
        `<p>在电站页点“扫码充电”：用手机对准二维码；在浏览器中点二维码保存，再选择保存的图片。` +
        `小桔充电金卡密：${keys.map(({ key }) => key).join('、') || '已用完'}。</p>${body.join('')}`,
      { headers: { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' } },
    )
  })
})
