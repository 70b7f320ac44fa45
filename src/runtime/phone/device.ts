import { Capacitor, registerPlugin } from '@capacitor/core'
import { base64, dataUrl } from '../dataUrl'
import { browser } from '../device/browser'
import type { Device, FileWish, ShareMessage } from '../device/types'
import { pictureFile } from '../device/viewer'
import { showActionSheet } from '../feedback'
import { whileAway } from './away'

const ALBUM = 'Zorvane'

/** The dialler opens without a right, and the album's own picker too. */
async function permission(kind: Parameters<Device['permission']>[0]) {
  if (kind === 'location') {
    const { Geolocation } = await import('@capacitor/geolocation')
    const held = await Geolocation.requestPermissions().catch(() => undefined) // positions are off
    return held?.location === 'granted' || held?.coarseLocation === 'granted'
  }
  if (kind !== 'camera') return true
  const { Camera } = await import('@capacitor/camera')
  return (await Camera.requestPermissions({ permissions: ['camera'] })).camera === 'granted'
}

/** Android's picker shows what the phone holds, and no camera; the iPhone's asks by itself. */
async function pickFiles(wish: FileWish): Promise<File[]> {
  if (wish.source || Capacitor.getPlatform() !== 'android') return whileAway(browser.pickFiles(wish))
  const choice = await showActionSheet([wish.kind === 'video' ? '拍摄' : '拍照', '从相册选择'])
  return choice < 0 ? [] : whileAway(browser.pickFiles({ ...wish, source: choice ? 'album' : 'camera' }))
}

/** Android keeps pictures only in albums, and this app sees its own. */
async function save(file: File) {
  const { Media } = await import('@capacitor-community/media')
  let albumIdentifier: string | undefined
  if (Capacitor.getPlatform() === 'android') {
    await Media.createAlbum({ name: ALBUM }).catch(() => {}) // it is there already
    albumIdentifier = `${(await Media.getAlbumsPath()).path}/${ALBUM}`
  }
  await Media.savePhoto({ path: await dataUrl(file), albumIdentifier })
}

/** `@capacitor/share`, of which a package needs the phone's half alone. */
const Share = registerPlugin<{
  share(what: { title?: string; text?: string; url?: string; files?: string[]; dialogTitle: string }): Promise<unknown>
}>('Share')

async function offer({ kind, title, summary, href, imageUrl = '' }: ShareMessage) {
  let files: string[] | undefined
  if (kind === 'image') {
    const { Directory, Filesystem } = await import('@capacitor/filesystem')
    const file = await pictureFile(imageUrl)
    // One place for all: an app that has taken the picture may read it much later, and the next one lies over it.
    const path = `shared${file.name.match(/\.\w+$/)![0]}`
    const { uri } = await Filesystem.writeFile({ path, directory: Directory.Cache, data: await base64(file) })
    files = [uri]
  }
  return Share.share({ title, text: summary || title, url: href, files, dialogTitle: '分享到' }).then(
    () => true,
    error => {
      if (/cancel/i.test(error.message)) return false
      throw error
    },
  )
}

/** What the phone does in another way than a browser. */
export const phone: Partial<Device> = {
  permission,
  pickFiles,
  save,
  offer,
  showPage: async page => (await import('./namedPage')).showPage(page),
}
