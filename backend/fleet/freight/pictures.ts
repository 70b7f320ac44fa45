import { circle, fade, icon, line, rect, sendDrawing, svg } from '../../pictures/svg.ts'
import type { Server } from '../../routes.ts'

/** The freight desk's two tabs, drawings of 48 × 48: a parcel that goes out, and the workbench. */
const tabs = [
  'M24 9l14 7v16l-14 7l-14-7V16zM10 16l14 7l14-7M24 23v16',
  'M10 10h11v11H10zM27 10h11v11H27zM10 27h11v11H10zM27 27h11v11H27z',
]

/** Behind the workbench's head. */
const sky = svg(
  750,
  420,
  fade('sky', '#1f7fe8', '#6bb8ff', false) +
    rect(0, 0, 750, 420, 'url(#sky)') +
    circle(640, 60, 170, '#fff', 'opacity="0.08"') +
    circle(120, 400, 220, '#fff', 'opacity="0.07"'),
)

/** The company's own sign: a truck on the road. */
const truck = 'M9 16h17v15H9zM26 21h7l6 6v4H26zM16 34a2.500 2.500 0 1 0 .1 0M33 34a2.500 2.500 0 1 0 .1 0'
const sign = svg(48, 48, circle(24, 24, 24, '#fff') + line(truck, '#1668d6', 2.6))

export default (server: Server): void => {
  server.get('/main_image/app-image/qmDriver/header-bg.png', () => sendDrawing(sky))
  server.get('/main_image/app-image/qmDriver/user-head2.png', () => sendDrawing(sign))
  tabs.forEach((drawing, index) => {
    const path = `/main_image/app-image/freight-static/tabbar/icon-${index + 1}`
    server.get(`${path}.png`, () => sendDrawing(icon(drawing, '#6b6f76')))
    server.get(`${path}s.png`, () => sendDrawing(icon(drawing, '#ff9c37', '#ffe9cf')))
  })
}
