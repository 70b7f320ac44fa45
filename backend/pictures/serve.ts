import { existsSync, readFileSync } from 'node:fs'
import { files, serve } from '../files.ts'
import type { Server } from '../routes.ts'
import { car, type View } from './cars.ts'
import { portrait } from './people.ts'
import { scene, sceneNames, type SceneName } from './scenes.ts'
import { badge, banner, blank, head, paper, signature } from './signs.ts'
import { sendDrawing } from './svg.ts'
import { vehicles, type VehicleKind } from './vehicles.ts'

/** The drawings by the folder of their path; the parts of the name are joined with "~" (see paths.ts). */
const drawings: Record<string, (...parts: string[]) => string | undefined> = {
  car: (kind = '', id, view) => (kind in vehicles ? car(kind as VehicleKind, Number(id), view as View) : undefined),
  scene: (name = '', id = '') => (sceneNames.includes(name as SceneName) ? scene(name as SceneName, id) : undefined),
  person: (id = '', woman) => portrait(id, woman === 'w'),
  badge: (letters = '', id = '') => badge(letters, id),
  banner: (title = '', text = '', id = '') => banner(title, text, id),
  paper: (title = '', id = '') => paper(title, id),
  signature: (name = '') => signature(name),
}

/** Pictures that pages name themselves. */
const fixed: Record<string, () => string> = {
  '/static/noHeadImg.png': head,
  '/static/my_center/user@2x.png': head,
  '/static/no_data.png': () => blank('暂无数据'),
  '/static/default-logo.png': () => badge('ZV', '2'),
  '/main_image/app-image/share.png': () => banner('Zorvane', '新能源商用车司机都在这里', '3'),
}

const clip = (name: string) => {
  const file = new URL(`./${name}`, import.meta.url)
  return existsSync(file) ? new Uint8Array(readFileSync(file)) : undefined
}

export default (server: Server): void => {
  // every backend serves its stored files from its own address
  for (const prefix of ['', '/fleet', '/workshop', '/lease']) {
    server.get(`${prefix}/uploads/files/:name`, context => {
      const file = context.env.find(files, context.req.path.slice(prefix.length))
      return file ? serve(context.req.raw, file.bytes, file.type) : context.notFound()
    })
    server.get(`${prefix}/uploads/clip/:name{\\w+\\.mp4}`, context => {
      const bytes = clip(context.req.param('name'))
      return bytes ? serve(context.req.raw, bytes, 'video/mp4') : context.notFound()
    })
    server.get(`${prefix}/uploads/:kind/:name`, context => {
      const name = context.req.param('name').replace(/\.\w+$/, '')
      const drawn = drawings[context.req.param('kind')]?.(...name.split('~'))
      return drawn ? sendDrawing(drawn) : context.notFound()
    })
  }
  for (const [path, draw] of Object.entries(fixed)) server.get(path, () => sendDrawing(draw()))
}
