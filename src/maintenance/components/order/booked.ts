import { reception } from '../../api/reception'
import { treeOf, type OrderLine } from './lines'

/** What a customer has booked, as the lines of an order that isn't there yet. */
export async function bookedLines(pbprojectId: number): Promise<OrderLine[]> {
  if (!pbprojectId) return []
  const { data } = await reception.apiPrebookinfoPrebookProjectDetailByPost({ id: pbprojectId })
  return treeOf(
    data?.itemlist.map(({ id: _id, categoryId, ...line }) => ({ ...line, discount: 100, projectType: categoryId })),
  )
}
