/*
 * Serves the workshop's icons as drawings made on request instead of stored image files. Each
 * picture is kept as SVG path text, put together from shared pieces where several look alike, and
 * the helpers for tiles, icons and lines wrap it in colours and a frame. The routes registered at
 * the end pick the text by name, by position or by full path.
 */
import { icon, label, line, sendDrawing, svg } from '../pictures/svg.ts'
import { tile, type Tone } from '../pictures/tile.ts'
import type { Server } from '../routes.ts'

// Drawings of 48 × 48, in lines.
const car = 'M11 36v-8l4-8h18l4 8v8zM11 28h26M16.500 32h.1M31.500 32h.1M14 36v3M34 36v3'
/**
 * This and the pieces below begin with an absolute `M`, so they can be joined into one path
 * without the end of one shifting the start of the next. Keep that when adding a piece.
 */
const paper = 'M14 10h14l7 7v21H14zM28 10v7h7'
const board = 'M18 12h-5v26h22V12h-5M18 9.500h12v5H18z'
const hall = 'M9 38V19l15-9l15 9v19'
/**
 * The head is an arc that ends .1 beside its start. An arc that ends exactly where it began isn't
 * drawn at all, so the small gap is what makes a full circle possible; the other circles here do
 * the same.
 */
const person = 'M19 11a6 6 0 1 0 .1 0M8 37c1-8 5-11 11-11c3 0 5 .5 7 2'
const yuan = 'M20 17l4 5l4-5M24 22v9M20 24.500h8M20 28h8'

/** What stands on the workbench, by its name: each group has a colour. */
const tools: Record<string, [tone: Tone, drawing: string]> = {
  新建工单: ['blue', `${paper}M24.500 21.500v11M19 27h11`],
  新建接车单: ['blue', `${car}M24 7v9M19.500 11.500h9`],
  新建洗车单: ['blue', `${car}M16 10v4M24 8v6M32 10v4`],
  工单记录: ['violet', `${paper}M19.500 22h10M19.500 27h10M19.500 32h6`],
  接车单记录: ['violet', `${board}M18 31v-4l2-4.500h8l2 4.500v4zM18 27h12`],
  洗车单记录: ['violet', `${board}M24 19c3.500 4 5 6 5 8.500a5 5 0 0 1-10 0c0-2.500 1.500-4.500 5-8.500z`],
  报销单记录: ['violet', `M13 10h22v28l-3.700-3l-3.700 3l-3.600-3l-3.600 3l-3.700-3l-3.700 3z${yuan}`],
  客户车辆: ['blue', `${person}M22 38v-4l2.500-5h9l2.500 5v4zM22 34h14`],
  预约记录: ['blue', 'M11 14h26v24H11zM11 21h26M18 10v7M30 10v7M19 29l4 4l7-7'],
  库存查询: ['green', 'M36 22v-5l-13-6l-13 6v14l13 6M10 17l13 6l13-6M23 23v14M32 25a5 5 0 1 0 .1 0M36 34l3.500 3.500'],
  采购订单: ['green', 'M8 12h5l4 18h17l4-13H14.500M19.500 36.500a.8 .8 0 1 0 .1 0M31.500 36.500a.8 .8 0 1 0 .1 0'],
  入库: ['green', `${hall}M24 20v13M18 27.500l6 6l6-6`],
  出库: ['green', `${hall}M24 34V21M18 26.500l6-6l6 6`],
  配料管理: ['green', 'M24 9l13 7.500v15L24 39l-13-7.500v-15zM24 18a6 6 0 1 0 .1 0'],
  服务收款: ['amber', `M24 10a14 14 0 1 0 .1 0${yuan}`],
  挂账明细: ['amber', 'M20 38h-7V10h14l7 7v4M27 10v7h7M18.500 22h5M31 25a7 7 0 1 0 .1 0M31 28.500v4l2.500 1.500'],
  挂账记录: ['amber', 'M20 38h-7V10h14l7 7v4M27 10v7h7M18.500 22h5M31 25a7 7 0 1 0 .1 0M31 28.500v4l2.500 1.500'],
  维修案例: ['teal', `${person}M28 21h11M34.500 16l5 5l-5 5`],
  施工任务: ['teal', 'M31 10a8 8 0 0 0-8.500 10.500L10.500 32.500l5 5L27.500 25.500A8 8 0 0 0 38 17l-5 4l-5.500-5z'],
  质检任务: ['teal', 'M21 10a11 11 0 1 0 .1 0M29 29l9 9M16 21l4 4l6-7'],
}

/**
 * The order counts: the first drawing is served as `1.png` and `1-a.png`, the second as `2.png`
 * and `2-a.png`.
 */
const tabs = [
  'M9 38.500h30M13 38V28h5v10M21.500 38V11h5v27M30 38V19h5v19',
  'M9 19h30v18H9zM18 19v-6h12v6M9 27h30M24 24.500v5',
]

/** beside the lines of the menu, as staff of the back office have uploaded them */
const signs = {
  '/uploads//20250106/20250106095210468423226.png':
    'M11 22v16h26V22M19 38V28h10v10M12 10h24l3 9a5 5 0 0 1-10 0a5 5 0 0 1-10 0a5 5 0 0 1-10 0z',
  '/uploads//20240819/20240819174722738448914.png':
    'M21 15l3-3a8 8 0 0 1 12 12l-3 3M27 33l-3 3a8 8 0 0 1-12-12l3-3M17 10v4M10 17h4M31 38v-4M38 31h-4',
}

const ROOT = '/main_image/app-image/maintenance'

export default (server: Server): void => {
  server.get(`${ROOT}/home-icon/:name`, context => {
    // The keys of `tools` have no file ending, so it is cut off first. An unknown name falls back
    // to an empty list, which leaves both values undefined and ends in "not found".
    const [tone, drawing] = tools[context.req.param('name').replace('.png', '')] ?? []
    return tone && drawing ? sendDrawing(tile(tone, drawing)) : context.notFound()
  })
  // The line runs from 20 to 460 in a width of 480, below the words.
  server.get(`${ROOT}/sign.png`, () =>
    sendDrawing(svg(480, 120, label(240, 62, 30, '请在此签名', 'fill="#e3e6ea"') + line('M20 96h440', '#e3e6ea', 2))),
  )
  tabs.forEach((drawing, index) => {
    server.get(`${ROOT}/tabbar/${index + 1}.png`, () => sendDrawing(icon(drawing, '#6b6f76')))
    server.get(`${ROOT}/tabbar/${index + 1}-a.png`, () => sendDrawing(icon(drawing, '#008efa', '#cfe8ff')))
  })
  // These keys are whole paths, double slash included, and don't lie under `ROOT`.
  for (const [path, drawing] of Object.entries(signs))
    server.get(path, () => sendDrawing(svg(48, 48, line(drawing, '#4a4f57', 3))))
}
