/*
 * Seeds the shops' warehouses, derives eight shelves for each, and answers three lookups for
 * choice lists. The lists of warehouses and shelves are narrowed with `sees`, while the part
 * categories go out whole. Shelf ids are built from the warehouse's: the third shelf of warehouse
 * 2 is 203, named B1货架.
 */
import type { Position, Warehouse } from '../../../src/maintenance/api/choices.ts'
import { status } from '../../replies.ts'
import { collection } from '../../world.ts'
import { desk } from '../desk.ts'
import { partCategories } from './parts.ts'

export const warehouses = collection<Warehouse & { companyId: number }>('id', () => [
  { id: 1, companyId: 1, aepotName: '主仓库', status: 0 },
  { id: 2, companyId: 1, aepotName: '轮胎油品库', status: 0 },
  { id: 3, companyId: 1, aepotName: '旧件库', status: 1 },
  { id: 4, companyId: 2, aepotName: '宝安仓', status: 0 },
  { id: 5, companyId: 3, aepotName: '龙岗仓', status: 0 },
  { id: 6, companyId: 4, aepotName: '宏达仓', status: 0 },
])

/** Eight to a warehouse, the last one no longer in use. */
export const positions = collection<Position & { aepotId: number }>('id', ({ rows }) =>
  rows(warehouses).flatMap(({ id: aepotId }) =>
    [...'AABBCCDD'].map((shelf, index) => ({
      id: aepotId * 100 + index + 1,
      aepotId,
      holdingsName: `${shelf}${(index % 2) + 1}货架`,
      status: index === 7 ? 1 : 0,
    })),
  ),
)

export default desk(({ post }) => {
  post('/api/CommonApp/GetAepotinfoXl', ({ rows, sees }) => status.ok(rows(warehouses).filter(sees)))
  post('/api/CommonApp/GetAepotholdingsXl', ({ rows, find, sees, query }) => {
    const warehouse = find(warehouses, query.aepotId)
    // A warehouse that `sees` turns down gives an empty list, not an error. The `!` relies on
    // `sees` also turning down one that was not found.
    return status.ok(sees(warehouse) ? rows(positions).filter(({ aepotId }) => aepotId === warehouse!.id) : [])
  })
  post('/api/CommonApp/GetPartcategoryXl', ({ rows }) => status.ok(rows(partCategories)))
})
