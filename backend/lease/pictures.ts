/*
 * Draws a round badge with two lines of text once, when the module loads, and answers GET on one
 * fixed image path with that same drawing.
 */
import { circle, fade, label, svg, sendDrawing } from '../pictures/svg.ts'
import type { Server } from '../routes.ts'

const settleIn = svg(
  160,
  160,
  `<defs>${fade('door', '#ff7a59', '#ff3640')}</defs>` +
    circle(80, 80, 76, 'url(#door)', 'stroke="#fff" stroke-width="6"') +
    label(80, 76, 38, '商家', 'fill="#fff" font-weight="600"') +
    label(80, 118, 38, '入驻', 'fill="#fff" font-weight="600"'),
)

export default (server: Server): void => {
  server.get('/main_image/app-image/TavrinLease/settleIn.png', () => sendDrawing(settleIn))
}
