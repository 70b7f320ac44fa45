import { hush } from '@/runtime'
import { useStore } from '.'

/** What comes when the member who asked has signed out is nobody's: it is neither kept nor told. */
export async function forMember<T>(exchange: Promise<T>): Promise<T> {
  const { id } = useStore().user_info
  const [reply] = await Promise.allSettled([exchange])
  if (useStore().user_info.id !== id) throw hush(new Error('the member has left'))
  if (reply.status === 'rejected') throw reply.reason
  return reply.value
}
