import { awaitAnswer } from '@/components/form/lostReply'
import { useAction, type Submit } from '@/components/form/useSubmit'
import { useShownRecord, type Stored } from '@/components/record/useRecord'
import { onPullDownRefresh, Refused, toast } from '@/runtime'
import type { StatusReply } from '@/store/backends'
import type { Job } from './jobs'

export interface WorkSheet<Sheet = { jobs: Job[] }> extends Stored<Sheet> {
  /**
   * Does something to its jobs, one thing at a time, and shows how they stand then. Answers nothing when there is nothing to
   * do, or the user thinks better of it. When no answer comes, the jobs say whether it is done.
   */
  change: Submit<[send: () => Promise<StatusReply | undefined>, isDone: (jobs: readonly Job[]) => boolean]>
}

/** The jobs of an order, which others work on as well. Its page needs `pullDown`; `WorkSheet` draws it. */
export function useWorkSheet<Sheet extends { jobs: Job[] }>(
  load: () => Promise<Sheet | null | undefined>,
): WorkSheet<Sheet> {
  const sheet = useShownRecord(load)
  onPullDownRefresh(sheet.reload)

  /** Whoever was too late sees how they stand by now. */
  function tellStand(error: unknown): never {
    if (error instanceof Refused) void sheet.reload()
    throw error
  }
  const answers = { lost: false }
  const change = useAction(
    async (send: () => Promise<StatusReply | undefined>, isDone: (jobs: readonly Job[]) => boolean) => {
      async function look() {
        await sheet.reload()
        return sheet.state === 'ready' && isDone(sheet.value.jobs) ? { reply: { message: '提交成功' } } : undefined
      }
      const found = answers.lost && (await look())
      answers.lost = false
      const reply = found ? found.reply : await awaitAnswer(answers, send, look).catch(tellStand)
      if (!reply) return
      toast(reply.message)
      await sheet.reload()
    },
  )
  return Object.assign(sheet, { change })
}
