import { computed, onBeforeUnmount, reactive, ref, watch, type Ref } from 'vue'
import { hush, isOnline, isRefusal, Refused, type PickedFile } from '@/runtime'
import type { StoredFile, StoreFile } from '$ajax/upload'

export interface Media extends StoredFile {
  /** bytes and seconds, of files picked here */
  size?: number
  duration?: number
}

export interface MediaItem {
  key: number
  /** what is shown: the stored file, or the picked one */
  url: string
  state: 'waiting' | 'uploading' | 'failed' | 'stored'
  share: number
  /** why the backend wouldn't have it: only a tap tries again */
  refusal?: string
  picked?: PickedFile
  stored?: StoredFile
  /** takes the place of the one with this key, once it is stored */
  replaces?: number
}

interface Options {
  max: number
  /** brings one file to the backend that keeps it */
  upload: StoreFile
  /** nothing is uploaded before `uploadAll` */
  later: boolean
  /** where a stored path leads */
  address: (path: string) => string
  /** hears of every change that the user makes to what is stored */
  changed: (files: Media[]) => void
}

/** The files of a field: those that are stored, whose paths the model holds, and picked ones on their way there. */
export function useMediaItems(model: Ref<string | string[]>, options: () => Options) {
  let keys = 0
  const items = ref<MediaItem[]>([])
  const storedPaths = () => items.value.flatMap(item => item.stored?.path ?? [])
  const mediaOf = ({ stored, picked }: MediaItem): Media => ({
    ...stored!,
    size: picked?.size,
    duration: picked?.duration,
  })

  /** A record that has been loaded, or a form that was emptied. */
  watch(
    () => (Array.isArray(model.value) ? model.value : [model.value]).filter(Boolean),
    paths => {
      if (paths.join() === storedPaths().join()) return
      const kept = items.value.filter(item => !item.stored)
      const stored = paths.map(
        (path): MediaItem =>
          items.value.find(item => item.stored?.path === path) ?? {
            key: ++keys,
            url: options().address(path),
            state: 'stored',
            share: 1,
            stored: { path },
          },
      )
      items.value = [...stored, ...kept]
    },
    { immediate: true },
  )
  function publish() {
    model.value = options().max > 1 || Array.isArray(model.value) ? storedPaths() : (storedPaths()[0] ?? '')
    options().changed(items.value.filter(item => item.stored).map(mediaOf))
  }

  async function send(item: MediaItem) {
    item.state = 'uploading'
    item.share = 0
    item.refusal = undefined
    try {
      item.stored = await options().upload(item.picked!.file, share => (item.share = share))
      item.state = 'stored'
      if (!items.value.some(one => one.key === item.key)) return
      items.value = items.value.filter(one => one.key !== item.replaces)
      publish()
    } catch (error) {
      if (error instanceof Error) hush(error) // its place in the field says so
      item.state = 'failed'
      if (isRefusal(error)) item.refusal = error.message
    }
  }

  /** Nobody has to tap them one by one when the network is back. */
  watch(isOnline, online => {
    if (online && !options().later)
      items.value.filter(({ state, refusal }) => state === 'failed' && !refusal).forEach(item => void send(item))
  })

  onBeforeUnmount(() => items.value.forEach(item => item.picked && URL.revokeObjectURL(item.picked.url)))

  return {
    items,
    /** without those whose successors are on their way */
    shown: computed(() => items.value.filter(({ key }) => !items.value.some(({ replaces }) => replaces === key))),
    send,
    take(picked: PickedFile, replaces?: number) {
      const item = reactive<MediaItem>({ key: ++keys, url: picked.url, state: 'waiting', share: 0, picked, replaces })
      items.value.push(item)
      if (!options().later) void send(item)
    },
    remove(item: MediaItem) {
      items.value = items.value.filter(one => one.key !== item.key)
      if (item.picked) URL.revokeObjectURL(item.picked.url)
      publish()
    },
    putFirst(item: MediaItem) {
      items.value = [item, ...items.value.filter(one => one.key !== item.key)]
      publish()
    },
    /** Uploads what isn't stored yet and answers all, in the order shown. Throws when one didn't get through. */
    async uploadAll(): Promise<Media[]> {
      await Promise.all(items.value.filter(item => item.state === 'waiting' || item.state === 'failed').map(send))
      if (items.value.some(item => !item.stored)) throw new Refused(undefined, '上传失败')
      return items.value.map(mediaOf)
    },
  }
}
