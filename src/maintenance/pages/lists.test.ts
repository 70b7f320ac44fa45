import { expect, test } from 'vitest'
import type { Collection } from '#backend/world'
import { purchases } from '#backend/workshop/buying/purchases'
import { orders } from '#backend/workshop/orders/orders'
import { bookings } from '#backend/workshop/reception/bookings'
import { receptions } from '#backend/workshop/reception/receptions'
import { openPage } from '#tests/openPage'

const lists: [page: string, of: Collection<never>][] = [
  ['financialowe/WorkOrderPayPageList', orders],
  ['workOrderPart/workOrderPart', orders],
  ['qualityTask/qualityTask', orders],
  ['buildWorkOrder/buildWorkOrder', orders],
  ['workOrder/workOrder', orders],
  ['washCarOrder/washCarOrder', orders],
  ['meetcarinfo/meetcarinfo', receptions],
  ['prebookinfo/prebookinfo', bookings],
  ['Procure/Procure', purchases],
] as never

test.each(lists)('%s shows what is true by now to whoever comes back', async (page, of) => {
  const app = await openPage(`maintenance/pages/${page}`, { as: 'workshop' })
  await app.tap('.record-card')
  app.backend.rows(of).length = 0
  await app.back()
  expect(app.all('.record-card')).toEqual([])
})
