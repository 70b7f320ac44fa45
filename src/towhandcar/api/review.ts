import { showModal } from '@/runtime'

/** Whatever sellers send is looked at before it counts. A form has nothing to add to it: `done: tellReview` */
export async function tellReview(): Promise<''> {
  await showModal({ content: '信息已提交，正在审核中！', showCancel: false })
  return ''
}
