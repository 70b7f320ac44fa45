/*
 * Serves the tile pictures of the vehicle hub, drawn on request from a table of tones and SVG path
 * data. The route takes the name from the path, looks it up in tiles, and hands tone and drawing
 * to tile and then sendDrawing. A new picture needs an entry in the table and no further route.
 */
import type { Server } from '../../routes.ts'
import { sendDrawing } from '../../pictures/svg.ts'
import { tile, type Tone } from '../../pictures/tile.ts'

/**
 * A path fragment that opens a drawing; what follows it must begin with its own M, since the
 * strings are simply joined.
 */
const document = 'M15 11h13l6 6v20H15zM28 11v6h6'
/**
 * Used in the same way, by delivery.
 */
const truck = 'M8 15h18v17H8zM26 21h8l5 6v5H26z'

/** The pictures of the vehicle hub's tiles: a colour and a drawing of 48 × 48. */
export const tiles: Record<string, [tone: Tone, drawing: string]> = {
  rent: ['blue', 'M14 24a6 6 0 1 0 12 0a6 6 0 1 0 -12 0M26 24h12M33 24v6M38 24v4'],
  payment: ['amber', 'M24 10a14 14 0 1 0 0 28a14 14 0 1 0 0-28M19 17l5 7l5-7M24 24v8M19 25h10M19 29h10'],
  refund: ['amber', 'M12 17h20a6 6 0 0 1 0 18H16M17 12l-5 5l5 5M22 26h.1'],
  contract: ['blue', `${document}M20 24h9M20 30h5M27 32l3 2`],
  delivery: ['blue', `${truck}M13 36h.1M33 36h.1M13 23l3 3l6-6`],
  change: ['blue', 'M12 19h22M29 13l6 6l-6 6M36 30H14M19 24l-6 6l6 6'],
  repair: ['green', 'M30 11a8 8 0 0 0-8 11L11 33l4 4l11-11a8 8 0 0 0 11-9l-5 4l-4-4z'],
  checkup: ['green', 'M14 14h20v23H14zM20 14v-3h8v3M19 26l4 4l7-8'],
  insure: ['green', 'M24 10l12 4v9c0 8-5 13-12 16c-7-3-12-8-12-16v-9zM18 24l4 4l8-8'],
  accident: ['red', 'M24 11l15 26H9zM24 20v8M24 32.5v.1'],
  giveBack: ['blue', 'M14 36V20a9 9 0 0 1 18 0v12M26 27l6 6l6-6'],
  violation: ['red', 'M11 17h6l3-4h8l3 4h6v18H11zM24 20a6 6 0 1 0 0 12a6 6 0 1 0 0-12'],
  mileage: ['violet', 'M11 32a14 14 0 1 1 26 0M24 28l6-8M24 28v.1M15 37h18'],
  adas: ['violet', 'M18 12L11 37M30 12l7 25M24 13v4M24 22v5M24 32v5'],
  parking: ['violet', 'M12 11h24v26H12zM20 31V17h6a4.500 4.500 0 0 1 0 9h-6'],
  papers: ['amber', 'M9 14h30v21H9zM17 20a3 3 0 1 0 0 6a3 3 0 1 0 0-6M13 31c1-3 7-3 8 0M26 21h8M26 26h8M26 31h5'],
  recovery: ['red', 'M14 22h20v15H14zM18 22v-4a6 6 0 0 1 12 0v4M24 28v4'],
  device: [
    'violet',
    'M16 16h16v16H16zM21 21h6v6h-6zM20 16v-5M28 16v-5M20 37v-5M28 37v-5M16 20h-5M16 28h-5M37 20h-5M37 28h-5',
  ],
}

/**
 * The pattern admits word characters followed by .png, so a key with a hyphen could not be
 * reached. Case counts: giveBack.png finds giveBack.
 */
export default (server: Server): void =>
  void server.get('/main_image/app-image/qm/vehicle/:name{\\w+\\.png}', context => {
    // An unknown name falls back to an empty array, which leaves both parts undefined and ends in
    // the 404 below.
    const [tone, drawing] = tiles[context.req.param('name').replace('.png', '')] ?? []
    if (!tone || !drawing) return context.notFound()
    return sendDrawing(tile(tone, drawing))
  })
