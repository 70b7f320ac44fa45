import { answered, onLateAnswer } from '@/components/form/lostReply'
import { onShow } from '@/runtime'

/** Whoever comes back from a list finds the figures as they were, unless they have booked something there. */
export function onBooked(renew: () => unknown): void {
  let known = answered.value
  function look() {
    const isOld = known !== answered.value
    known = answered.value
    if (isOld) return renew()
  }
  onShow(look)
  onLateAnswer(look)
}
