import { FileTransfer } from '@capacitor/file-transfer'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { base64 } from '../dataUrl'
import { TransportError, type Outgoing } from '../transport'

/** What passes to the phone at once. */
const PIECE = 1_000_000

interface Upload extends Pick<Outgoing, 'url' | 'headers' | 'signal' | 'onProgress'> {
  /** the field's name in the form */
  name: string
  file: File
}

/** Puts a large file on the phone's disk, piece by piece, and sends it from there. */
export async function uploadFromDisk({ url, headers, name, file, signal, onProgress }: Upload): Promise<Response> {
  const ending = file.name.match(/\.\w+$/)?.[0] ?? ''
  // Several may begin in the same moment.
  const path = `upload-${Date.now()}-${Math.random().toString(36).slice(2)}${ending}`
  const place = { path, directory: Directory.Cache }
  try {
    const { uri } = await Filesystem.writeFile({ ...place, data: '' })
    for (let at = 0; at < file.size; at += PIECE) {
      if (signal?.aborted) throw new TransportError('aborted')
      await Filesystem.appendFile({ ...place, data: await base64(file.slice(at, at + PIECE)) })
      onProgress?.(0) // slow, but no silence
    }
    const listener = await FileTransfer.addListener('progress', ({ type, url: to, bytes }) => {
      if (type === 'upload' && to === url) onProgress?.(Math.min(bytes / file.size, 1))
    })
    try {
      const { responseCode, response } = await FileTransfer.uploadFile({
        url,
        path: uri,
        headers,
        fileKey: name,
        mimeType: file.type,
        progress: true,
      })
      return new Response(response ?? null, { status: Number(responseCode) })
    } catch (error) {
      const { data } = error as { data?: { httpStatus?: number; body?: string } }
      if (!data?.httpStatus) throw error
      return new Response(data.body ?? null, { status: data.httpStatus })
    } finally {
      void listener.remove()
    }
  } finally {
    await Filesystem.deleteFile(place).catch(() => {})
  }
}
