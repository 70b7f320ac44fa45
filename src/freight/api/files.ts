import { filePaths } from '@/components/form/files'
import { fleetFiles } from '@/qm/api/files'
import { previewImage, send, uploadFile } from '@/runtime'
import { settings } from '@/settings'
import { fleet, type StatusReply } from '@/store/backends'

/** Where freight keeps its photos: `arriveImg` of orders, and `payImg` of payments and receipts. */
export const deliveryPhotos = fleetFiles('freight_img', { kind: '2' })
export const vouchers = fleetFiles('cargo')

/** Shows stored photos full-screen, this one first. */
export const previewImageListUrl = (current = 0, paths: readonly string[] = []): Promise<void> =>
  previewImage(paths.map(deliveryPhotos.address), current)
export const previewImageStrUrl = (current = 0, paths = ''): Promise<void> =>
  previewImageListUrl(current, filePaths(paths))

/** A picture of a list: stored already, or still on the phone. */
interface UploadItem {
  url: string
  old?: boolean
}
export const uploadDataReduction = (paths: string | null | undefined, separator = ','): UploadItem[] =>
  paths ? paths.split(separator).map(path => ({ url: `${settings.qmApiUrl}/${path}`, old: true })) : []

/** Stores a picture and answers its path; one that is stored already stays where it is. */
export async function FileUploadUploadImages(path: string, params: object): Promise<string> {
  const [, stored] = path.split(settings.qmApiUrl)
  if (stored !== undefined) return stored
  const { body } = await send({ url: path, binary: true })
  const file = new File([body as Blob], 'photo.jpg', { type: (body as Blob).type })
  const call = `${settings.qmApiUrl}/api/FileUpload/UnUploadImages`
  const { data } = await uploadFile<StatusReply<{ filePath: string }[]>>(fleet, call, file, { query: params })
  return data[0]!.filePath
}
export const UploadImages = ({ url }: UploadItem, params: object): Promise<string> =>
  FileUploadUploadImages(url, params)
export const UploadImagesList = async (items: readonly UploadItem[], params: object): Promise<string> =>
  (
    await Promise.all(
      items.map(item => (item.old ? item.url.replace(`${settings.qmApiUrl}/`, '') : UploadImages(item, params))),
    )
  ).join()
