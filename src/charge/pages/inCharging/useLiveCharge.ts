import { ref, shallowRef } from 'vue'
import { electricPile, type LiveCharge } from '$ajax/electricPile'
import { isRefusal, onHide, onShow, report, usePage } from '@/runtime'
import { useStore } from '@/store'
import { CHARGE } from '../../codes'

/** The user looks at the figures: one request at a time, a second after the last answer. */
const PAUSE = 1000

/**
 * A charge's figures while its page is in front. `ended` is called when the charge is over, and decides whether that is all:
 * with false the figures go on.
 */
export function useLiveCharge(startChargeSeq: string, ended: () => boolean) {
  const { after } = usePage()
  const store = useStore()
  const figures = shallowRef<Partial<LiveCharge>>({})
  const name = ref('')
  let stop = () => {}
  /** Answers to an earlier turn count no longer. */
  let turn = 0
  let isCutOff = false

  function rest() {
    turn++
    stop()
  }
  async function look(mine: number) {
    try {
      const { data } = await electricPile.LongChargeInfo({ startChargeSeq })
      if (mine !== turn) return
      isCutOff = false
      if (data.startChargeSeqStat === CHARGE.ended) {
        if (ended()) return rest()
      } else figures.value = data
    } catch (error) {
      if (mine !== turn) return
      // A lost network is told once, not every second.
      if (!isRefusal(error) && !isCutOff) report(error)
      isCutOff = !isRefusal(error)
    }
    next(mine)
  }
  const next = (mine: number) => void (stop = after(PAUSE, () => look(mine)))

  async function readName() {
    name.value = (await electricPile.GetConnectiorNameByStartChargeSeq({ startChargeSeq })).data ?? ''
  }
  onShow(() => {
    if (!startChargeSeq || !store.signedIn) return undefined
    rest()
    next(turn)
    return readName()
  })
  onHide(rest)
  return { figures, name, rest }
}
