import { awaitAnswer } from '@/components/form/lostReply'
import { useAction, type Submit } from '@/components/form/useSubmit'
import { useShownRecord, type Stored } from '@/components/record/useRecord'
import { onPullDownRefresh, toast } from '@/runtime'
import type { StatusReply } from '@/store/backends'
import type { Job } from './jobs'

export interface WorkSheet<Sheet = { jobs: Job[] }> extends Stored<Sheet> {
  /**
   * Does something to its jobs, one thing at a time, and shows how they stand then. Answers nothing when there is nothing to
   * do, or the user thinks better of it.
   */
  change: Submit<[send: () => Promise<StatusReply | undefined>]>
}

/** The jobs of an order, which others work on as well. Its page needs `pullDown`; `WorkSheet` draws it. */
export function useWorkSheet<Sheet extends { jobs: Job[] }>(
  load: () => Promise<Sheet | null | undefined>,
): WorkSheet<Sheet> {
  const sheet = useShownRecord(load)
  onPullDownRefresh(sheet.reload)

  const answers = { lost: false }
  const change = useAction(async (send: () => Promise<StatusReply | undefined>) => {
    if (answers.lost) {
      // It may have arrived: the jobs say so, once they are here again.
      const before = sheet.value
      await sheet.reload()
      if (sheet.value === before) return
    }
    const reply = await awaitAnswer(answers, send)
    if (!reply) return
    toast(reply.message)
    await sheet.reload()
  })
  return Object.assign(sheet, { change })
}
