import { sendDrawing } from '../../pictures/svg.ts'
import { tile } from '../../pictures/tile.ts'
import type { Server } from '../../routes.ts'
import { tiles } from '../vehicles/tiles.ts'

/** The doors of a customer's page: what is kept about them looks as it does for a vehicle. */
const doors = ['rent', 'payment', 'refund', 'contract', 'repair', 'accident'].map(name => tiles[name]!)
doors.push(['violet', 'M10 12h28v19H24l-8 7v-7h-6zM17 19h14M17 24h9'])

export default (server: Server): void =>
  doors.forEach(([tone, drawing], index) =>
    server.get(`/main_image/static/qm/sjDriver-detail/${index + 1}.png`, () => sendDrawing(tile(tone, drawing))),
  )
