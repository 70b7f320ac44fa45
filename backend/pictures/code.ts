import qrcode from 'qrcode-generator'
import { sendDrawing } from './svg.ts'

/** A code to be scanned. Texts of capitals and digits alone make the coarsest, which scanners like best. */
export function sendCode(text: string): Response {
  const drawn = qrcode(0, 'M')
  drawn.addData(text, /^[\dA-Z $%*+\-./:]+$/.test(text) ? 'Alphanumeric' : 'Byte')
  drawn.make()
  const reply = sendDrawing(drawn.createSvgTag({ scalable: true, margin: 4 }))
  reply.headers.set('Cache-Control', 'private, max-age=3600')
  return reply
}
