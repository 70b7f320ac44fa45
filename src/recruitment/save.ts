import { recruitment } from '$ajax/recruitment'
import { isTurnedDown } from '$ajax/replies'
import { hush, showModal } from '@/runtime'

/** Sends a profile or a job. Why it was turned down stays on the screen until it has been read. */
export async function save(data: Parameters<typeof recruitment.addDriverInfo>[0], failure: string): Promise<void> {
  try {
    await recruitment.addDriverInfo(data)
  } catch (error) {
    if (!isTurnedDown(error)) throw error
    void showModal({ title: failure, content: error.message, showCancel: false })
    throw hush(error)
  }
}
