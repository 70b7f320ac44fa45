import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'

/** Phones cut the icon's ground to their own shape; the mark alone stands on the picture of the start. */
function drawingsOf(icon: string): Record<string, string> {
  const mark = icon.match(/<path.*?\/>/)![0]
  const colour = icon.match(/<rect.*?fill="(.*?)"/)![1]!
  const draw = (size: number, ...parts: string[]) => {
    const edge = (64 - size) / 2
    const ground = `<rect x="${edge}" y="${edge}" width="${size}" height="${size}" fill="${colour}" />`
    const inside = parts.map(part => (part === 'ground' ? ground : mark)).join('')
    return `<svg xmlns="http://www.w3.org/2000/svg" width="${PIXELS}" height="${PIXELS}" viewBox="${edge} ${edge} ${size} ${size}">${inside}</svg>`
  }
  const splash = draw(400, 'ground', 'mark')
  return {
    'icon-only': draw(72, 'ground', 'mark'),
    'icon-foreground': draw(100, 'mark'),
    'icon-background': draw(100, 'ground'),
    splash,
    'splash-dark': splash,
  }
}
const PIXELS = 2732

/** Draws what the icons and the first picture of both phones are made of, and says where it lies. */
export function drawIcons(): string {
  const folder = '.cache/icons' // what reads them looks in the project alone
  rmSync(folder, { recursive: true, force: true })
  mkdirSync(folder, { recursive: true })
  for (const [name, drawing] of Object.entries(drawingsOf(readFileSync('public/icon.svg', 'utf8')))) {
    writeFileSync(`${folder}/${name}.svg`, drawing)
  }
  return folder
}
