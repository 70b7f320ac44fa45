import { icon, sendDrawing } from '../../pictures/svg.ts'
import type { Server } from '../../routes.ts'

/** The freight desk's two tabs, drawings of 48 × 48: a parcel that goes out, and the workbench. */
const tabs = [
  'M24 9l14 7v16l-14 7l-14-7V16zM10 16l14 7l14-7M24 23v16',
  'M10 10h11v11H10zM27 10h11v11H27zM10 27h11v11H10zM27 27h11v11H27z',
]

export default (server: Server): void => {
  tabs.forEach((drawing, index) => {
    const path = `/main_image/app-image/freight-static/tabbar/icon-${index + 1}`
    server.get(`${path}.png`, () => sendDrawing(icon(drawing, '#6b6f76')))
    server.get(`${path}s.png`, () => sendDrawing(icon(drawing, '#ff9c37', '#ffe9cf')))
  })
}
