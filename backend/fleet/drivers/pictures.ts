/*
 * Serves tab icons and a banner as drawings made in code. Each outline in the list gets two
 * routes, a grey one and an orange one, and the banner is composed once, when the module loads.
 */
import { fade, icon, line, path, sendDrawing, rect, svg } from '../../pictures/svg.ts'
import type { Server } from '../../routes.ts'

// Drawings of 48 × 48, in lines.
const tabs = [
  'M9 22L24 10l15 12M13 20v18h22V20M21 38V28h6v10',
  'M24 10a7 7 0 1 0 0 14a7 7 0 1 0 0-14M11 39c1-8 6-12 13-12s12 4 13 12z',
  'M12 10h24v29H12zM18 19h12M18 26h12M18 33h7',
]
const ROOT = '/main_image/app-image/qmDriver'

const banner = svg(
  750,
  520,
  fade('sky', '#4c9bff', '#1677ff') +
    rect(0, 0, 750, 520, 'url(#sky)') +
    rect(225, 190, 300, 200, '#fff', 'rx="26" opacity="0.95"') +
    rect(225, 230, 300, 40, '#1677ff', 'opacity="0.85"') +
    path('M260 320h120v18H260zM260 350h70v14H260z', '#b9d6ff') +
    line('M440 330l22 22l42-46', '#14b866', 14),
)

export default (server: Server): void => {
  // The position makes the address: the first outline answers at tabbar-1.png and tabbar-1s.png.
  // Reordering the list would swap icons.
  tabs.forEach((drawing, index) => {
    server.get(`${ROOT}/tabbar-${index + 1}.png`, () => sendDrawing(icon(drawing, '#6b6f76')))
    server.get(`${ROOT}/tabbar-${index + 1}s.png`, () => sendDrawing(icon(drawing, '#ff9c37', '#ffe9cf')))
  })
  server.get(`${ROOT}/zfb.png`, () => sendDrawing(banner))
}
