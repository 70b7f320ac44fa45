/*
 * Draws the pictures behind the invitations as SVG text, put together from a few shared pieces.
 * SVG paints in the order of the text, so each picture begins with its ground, and rays come
 * before the envelope and coins that cover them. The keys of `invitePictures` become file names in
 * the routes.
 */
import { circle, fade, label, path, rect, svg } from '../../pictures/svg.ts'

/**
 * The sign sits 0.36 of the coin's size below the centre, 15.84 for a size of 44, because SVG text
 * stands on its baseline.
 */
const coin = (x: number, y: number, size: number) =>
  circle(x, y, size, '#f6a821') +
  circle(x, y, size * 0.82, '#ffd65c') +
  label(x, y + size * 0.36, size, '¥', 'fill="#d97a06" font-weight="800"')

/** Rays from behind whatever stands at the top. */
const rays = (x: number, y: number, length: number) =>
  Array.from({ length: 12 }, (_, index) => {
    // Twelve wedges, one every 30 degrees and each 12 wide: the first spans -6 to 6, the next 24
    // to 36. `Math.cos` and `Math.sin` need radians.
    const [from, to] = [index * 30 - 6, index * 30 + 6].map(angle => (angle * Math.PI) / 180) as [number, number]
    const point = (angle: number) => `${x + length * Math.cos(angle)} ${y + length * Math.sin(angle)}`
    return path(`M${x} ${y}L${point(from)}L${point(to)}z`, '#fff', 'opacity=".07"')
  }).join('')

/**
 * Drawn around its own origin, from -130 to 130 across and -90 to 120 down, then moved as a group.
 * At (375, 470) it covers 245 to 505 and 380 to 590.
 */
const envelope = (x: number, y: number) =>
  `<g transform="translate(${x} ${y})">` +
  rect(-130, -90, 260, 210, '#e5262f', 'rx="22"') +
  path('M-130 -60V-68Q-130 -90 -108 -90H108Q130 -90 130 -68V-60Q0 70 -130 -60z', '#ff5a4d') +
  circle(0, 6, 40, '#ffd65c') +
  label(0, 20, 40, '5', 'fill="#c8231a" font-weight="800"') +
  '</g>'

/** What stands behind the invitations, by file name. */
export const invitePictures: Record<string, string> = {
  invite: svg(
    750,
    1500,
    `<defs>${fade('back', '#ff4a3d', '#ff9d57')}</defs>` +
      rect(0, 0, 750, 1500, 'url(#back)') +
      rays(375, 430, 900) +
      label(375, 190, 74, '邀好友 一起赚', 'fill="#fff" font-weight="800" letter-spacing="4"') +
      label(375, 256, 32, '好友注册成功，双方都有奖励', 'fill="#fff3df"') +
      envelope(375, 470) +
      coin(150, 420, 44) +
      coin(610, 380, 36) +
      coin(640, 560, 52) +
      coin(110, 590, 30),
  ),
  'invite-card': svg(
    500,
    400,
    `<defs>${fade('back', '#ff4a3d', '#ff9d57')}</defs>` +
      rect(0, 0, 500, 400, 'url(#back)') +
      rays(250, 230, 420) +
      label(250, 84, 44, '注册就送5元', 'fill="#fff" font-weight="800"') +
      envelope(250, 240),
  ),
  'share-card': svg(
    735,
    986,
    `<defs>${fade('back', '#ff5145', '#ff8a4c')}</defs>` +
      rect(0, 0, 735, 986, 'url(#back)', 'rx="28"') +
      rays(367, 60, 1000) +
      coin(40, 190, 26) +
      coin(700, 130, 32) +
      coin(704, 900, 26),
  ),
  share: svg(
    600,
    824,
    rect(0, 0, 600, 824, '#fff', 'rx="28"') + path('M28 0H572Q600 0 600 28V116Q300 176 0 116V28Q0 0 28 0z', '#fff2e2'),
  ),
}
