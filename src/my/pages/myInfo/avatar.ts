import { onBeforeUnmount, shallowRef } from 'vue'
import { chooseImage, navigateTo, onPicked } from '@/runtime'
import { settings } from '@/settings'
import { uploadFill } from '$ajax/upload'

/** A new picture of the member, cut to size on a page of its own; it is uploaded when the profile is saved. */
export function useNewAvatar() {
  const cut = shallowRef<{ file: File; url: string; stored?: string }>()
  const drop = () => cut.value && URL.revokeObjectURL(cut.value.url)
  onPicked<File>('imageClipUrl', file => {
    drop()
    cut.value = { file, url: URL.createObjectURL(file) }
  })
  onBeforeUnmount(drop)

  return {
    /** what to show it by; undefined while there is none */
    get url() {
      return cut.value?.url
    },
    async choose() {
      const [photo] = await chooseImage()
      if (photo) await navigateTo('my/pages/shear_img/shear_img', {}, photo.url)
    },
    /** Uploads it, once however often the profile is sent, and answers its whole address. */
    async store(): Promise<string | undefined> {
      const picture = cut.value
      if (!picture) return undefined
      picture.stored ??= (await uploadFill(picture.file, { host: settings.imgUrl, name: 'image' })).data.data as string
      return settings.imgUrl + picture.stored
    },
  }
}
