import { appeal, type Appeal, type AppealInFull } from '$ajax/appeal'
import { useStore } from '@/store'
import { choicesSince, likeOf } from '@/store/choices'
import { LIKE } from '@/store/social'

/** What complaints are about, by the number that they are filed under. */
export const kinds = [
  { value: 1, text: '售前' },
  { value: 2, text: '售后' },
  { value: 3, text: '质量' },
  { value: 10, text: '其他' },
]

const states = ['发起投诉', '审核通过', '处理中', '已回复', '已完成']
/** How a complaint stands; nothing for a state that nobody knows. */
export function stateOf({ appealStatus }: Pick<Appeal, 'appealStatus'>) {
  const text = states[appealStatus - 1]
  return text ? { text, tone: appealStatus < 4 ? 'orange' : 'green' } : undefined
}

/** Shows a like, or takes it back. */
export function showLike(complaint: Appeal, liked: boolean): void {
  if (!!complaint.isDz === liked) return
  complaint.isDz = Number(liked)
  complaint.mhits = Math.max(0, complaint.mhits + (liked ? 1 : -1))
}

/** A like that is given while a reply is on its way stays given. */
async function keepingLikes<Reply>(load: () => Promise<Reply>, complaintsOf: (reply: Reply) => Appeal[]) {
  const chosen = choicesSince()
  const reply = await load()
  for (const complaint of complaintsOf(reply))
    showLike(complaint, chosen(likeOf(LIKE.complaint, complaint.cid)) ?? !!complaint.isDz)
  return reply
}

const reader = () => useStore().user_info.id ?? 0

/** A page of them, or of one kind. */
export async function readComplaints(AppealType: number, page: number): Promise<Appeal[]> {
  const load = async () =>
    (await appeal.AppealGetAppealPagedAsync({ AppealType, page, Userid: reader() })).data?.list ?? []
  return keepingLikes(load, rows => rows)
}

export async function readComplaint(CID: number | string): Promise<AppealInFull | null> {
  const load = async () => (await appeal.AppealGetAppealByIdAsyn({ Userid: reader(), CID })).data
  return keepingLikes(load, found => (found ? [found.appealDetail] : []))
}
