import type { Tag } from '@/components/list/fields'
import { receivableStates } from '../../api/receivables'

/** How a receivable stands: what is done steps back behind what is still to be done. */
export const receivableTag = (status: number): Tag => ({
  text: receivableStates[status]?.text ?? '',
  tone: status === 2 ? 'grey' : 'blue',
})
