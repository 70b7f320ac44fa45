/*
 * Draws the pictures of gifts on request, and one picture for sharing that is put together when
 * the module loads. All that a gift's drawing depends on is in the file name of its address:
 * shape, text and id, with `~` between them. `draw` makes a voucher or a line drawing of them, in
 * an ink chosen by the id.
 */
import { circle, fade, label, line, path, rect, sendDrawing, svg } from '../../pictures/svg.ts'
import { content } from '../../routes.ts'

const inks = ['#f0643c', '#2f7fe0', '#14a070', '#8a5be0', '#e08a1e', '#1a9cb5']

/** Gifts as lines on a field of 96. */
const shapes: Record<string, string> = {
  phone: 'M38 18h20a5 5 0 0 1 5 5v36a5 5 0 0 1-5 5H38a5 5 0 0 1-5-5V23a5 5 0 0 1 5-5zM45 56h6M48 64v12M34 77h28',
  bottle: 'M41 17h14v9q9 5 9 15v32a6 6 0 0 1-6 6H38a6 6 0 0 1-6-6V41q0-10 9-15zM32 48h32M32 62h32',
  glove: 'M35 78V54l-9-13q4-7 10 0l3 5V26q4-5 8 0v15-20q4-5 8 0v20-16q4-5 8 0v32q0 11-6 21zM36 68h21',
  camera:
    'M28 32h40a7 7 0 0 1 7 7v21a7 7 0 0 1-7 7H28a7 7 0 0 1-7-7V39a7 7 0 0 1 7-7zM48 39a10 10 0 1 1 0 20 10 10 0 0 1 0-20M40 32l3-8h10l3 8',
  box: 'M28 27h40a4 4 0 0 1 4 4v38a4 4 0 0 1-4 4H28a4 4 0 0 1-4-4V31a4 4 0 0 1 4-4zM24 42h48M42 35h12M34 73v5M62 73v5',
  soft: 'M27 29q21-7 42 0 7 19 0 38-21 7-42 0-7-19 0-38zM38 40q10-3 20 0M38 56q10 3 20 0',
  triangle: 'M48 21l29 49H19zM48 38v15M48 61v1M30 77h36',
  lamp: 'M36 38h24l-4 16H40zM41 54h14v20H41zM48 30V19M32 32l-8-8M64 32l8-8',
  strap: 'M22 36h52v14H22zM30 50v26M66 50v26M42 36v14M54 36v14M30 36V22M66 36V22',
}

/**
 * The text shows on a voucher only; a shape that is not in `shapes` is drawn as the box.
 */
function draw(shape: string, text: string, ink: string) {
  const voucher =
    path('M12 28h72v14a6 6 0 0 0 0 12v14H12V54a6 6 0 0 0 0-12z', ink) +
    line('M62 34v28', '#fff', 2, 'stroke-dasharray="1 6"') +
    label(38, 56, 18, text, 'fill="#fff" font-weight="800"')
  // The white field lies beneath the ink at a tenth of its strength, so the picture is pale but
  // not transparent.
  const tint = rect(0, 0, 96, 96, '#fff') + rect(0, 0, 96, 96, ink, 'opacity=".1"')
  return svg(96, 96, tint + (shape === 'voucher' ? voucher : line(shapes[shape] ?? shapes.box!, ink, 4)))
}

/** What those who have got their money show their friends; the app writes the sum into its free head. */
const shared = svg(
  375,
  500,
  `<defs>${fade('back', '#ff5a3c', '#d91f33')}</defs>${rect(0, 0, 375, 500, 'url(#back)')}` +
    circle(187, 250, 120, '#ffd98a', 'opacity=".25"') +
    rect(97, 150, 180, 220, '#ffefc9', 'rx="16"') +
    path('M97 166a16 16 0 0 1 16-16h148a16 16 0 0 1 16 16v60q-90 60-180 0z', '#f23d3d') +
    circle(187, 254, 30, '#ffd05a') +
    label(187, 268, 38, '￥', 'fill="#b9461a" font-weight="800"') +
    label(187, 420, 24, '每天签到，邀请好友', 'fill="#fff" font-weight="700"') +
    label(187, 456, 18, '上应用商城搜索“Zorvane”', 'fill="#ffe3c2"'),
)

export default content(({ get }) => {
  get('/main_image/gifts/:name', ({ request }) => {
    // `voucher~5元~3.png` gives the shape voucher, the text 5元 and the id 3; `phone~~1.png` has an
    // empty text, and the doubled `~` keeps the id in third place.
    const [shape = '', text = '', id] = decodeURIComponent(request.url.split('/').at(-1)!.replace('.png', '')).split(
      '~',
    )
    // Ids beyond the six inks go round: 7 takes the second one. Without a numeric id the index is
    // NaN, and the first ink steps in.
    return sendDrawing(draw(shape, text, inks[Number(id) % inks.length] ?? inks[0]!))
  })
  get('/main_image/perplePromotion/luckyDraw/share.png', () => sendDrawing(shared))
})
