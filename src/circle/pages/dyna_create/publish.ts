import { reactive, ref } from 'vue'
import { circle, type NewPost } from '$ajax/circle'
import { storeFile, type StoredFile } from '$ajax/upload'
import { mediaAddress } from '@/components/address'
import { isLost, LOST, useLook } from '@/components/form/lostReply'
import { useAction } from '@/components/form/useSubmit'
import {
  ask,
  emitGlobal,
  Failure,
  hush,
  isOnline,
  isRefusal,
  Refused,
  textOf,
  toast,
  usePage,
  withLoading,
} from '@/runtime'
import { useStore } from '@/store'
import { pageOnLoad } from '@/store/gate'
import { PUBLISHED } from '../../writing'
import { clearDraft, fileBehind, isWritten, type Draft } from './draft'

export const LONGEST = 1000

/** Every new post carries this picture; readers get the author's own. */
const AVATAR = '/Uploads2019/store/20200525/20200525105500385.png'

/** What stands in the way of this post, for the user. */
function problemOf(draft: Draft): string {
  if (!isWritten(draft)) return '说点什么吧'
  const tooLong = draft.words.content.length - LONGEST
  return tooLong > 0 ? `最多${LONGEST}字，请删去${tooLong}字` : ''
}

/** Sends a draft as a post: first its files, then its words. Whatever fails, the draft stays, with the files that got through. */
export function usePublish(draft: Draft, city: () => string) {
  const store = useStore()
  const { leave } = usePage()
  const stored = new Map<string, StoredFile>()
  const progress = ref<{ count: number; of: number; share: number }>()
  let stopping = new AbortController()

  /** One after another: on a slow network nine at a time would all be late, and posts show pictures in the order in which
   *  the backend got them. */
  async function upload(addresses: string[]): Promise<StoredFile[]> {
    stopping = new AbortController()
    try {
      for (const [index, address] of addresses.entries()) {
        if (stored.has(address)) continue
        const mine = reactive({ count: index + 1, of: addresses.length, share: 0 })
        progress.value = mine
        const sending = storeFile(fileBehind(address).file, share => (mine.share = share), stopping.signal)
        stored.set(address, await sending)
      }
      return addresses.map(address => stored.get(address)!)
    } catch (error) {
      const { count = 0, of = 0 } = progress.value ?? {}
      throw error instanceof Refused && of > 1 ? new Failure(`第${count}张图片${textOf(error)}，请重试`) : error
    } finally {
      progress.value = undefined
    }
  }

  async function mediaOf({ pictures, video, words }: Draft) {
    const files = await upload(pictures.length ? pictures : [video].filter(Boolean))
    if (!video || pictures.length) return { imgUrl: files.map(file => file.path).join(), poster: '', videoUrl: '' }
    return {
      imgUrl: '',
      poster: files[0]!.cover ?? '',
      videoUrl: files[0]!.path,
      videoSize: fileBehind(video).file.size,
      // only what has a length is a video
      duration: Math.max(1, Math.round(words.seconds ?? 0)),
    }
  }

  const inTime = useLook()
  /** the member's posts that say the same, by their ids */
  async function findAlike() {
    const { data } = await circle.getCenterDynamic({ UserId: store.user_info.id!, page: 1 })
    const alike = (data?.list ?? []).filter(({ content }) => content === draft.words.content)
    return alike.map(({ dynamicId }) => dynamicId)
  }

  const publish = useAction(async () => {
    const problem = problemOf(draft)
    if (problem) return toast(problem, 1500, false, 'fail')
    await pageOnLoad()
    const question = '上次发布时网络中断，这条动态可能已经发出、正在审核。要再发一次吗？'
    if (draft.words.unsure && !(await ask(question, { confirmText: '再发一次', cancelText: '先不发' }))) return

    const media = await mediaOf(draft)
    const { content, topic, mentions } = draft.words
    const { id, wxnickName = '' } = store.user_info
    const post: NewPost = {
      circleId: 0,
      topicId: topic?.topicId ?? 0,
      content,
      ...media,
      createUserId: id!,
      wxnickName,
      wxavatarUrl: mediaAddress(AVATAR),
      AreaName: city().replace('市', ''),
      TypeId: 0,
      ToUserIndfo: JSON.stringify(
        mentions.map(member => ({ isread: 'false', id: String(member.id), name: member.wxnickName })),
      ),
    }
    const before = await inTime(findAlike)
    const wasOnline = isOnline.value
    if (wasOnline) draft.words.unsure = true
    try {
      await circle.addDynamic(post, { loading: 'mask' })
    } catch (error) {
      // Anything but a "no" may have got through.
      if (isRefusal(error)) draft.words.unsure = false
      if (!isLost(error, wasOnline)) throw error
      // It may be among their posts by now; one that staff have yet to approve isn't.
      const now = before ? await withLoading(inTime(findAlike), { mask: true }) : []
      if (!now?.some(id => !before!.includes(id))) {
        toast(LOST, 3000)
        throw hush(error as Error)
      }
    }
    clearDraft(draft)
    emitGlobal(PUBLISHED)
    // At once: the page below shows the post, and here nothing is left to see.
    toast('发布成功,正在努力审核')
    await leave()
  })

  return { publish, progress, stop: () => stopping.abort() }
}
