import { isRefusal, nextChance } from '@/runtime'

/** Sends what must arrive though nobody waits for it: again at every chance, while the app runs. A refusal is an answer, too. */
export async function untilAnswered(send: () => Promise<unknown>): Promise<void> {
  for (let tries = 0; tries < 10; tries++) {
    try {
      await send()
      return
    } catch (error) {
      if (isRefusal(error)) return
      await nextChance()
    }
  }
}
