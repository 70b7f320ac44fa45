import { brands } from '../catalogue/brands.ts'
import { ok } from '../replies.ts'
import { content } from '../routes.ts'

export default content(({ get }) => {
  // its list stands beside `data`
  get('/api/Vehicle/GetVehicletBrand', ({ rows }) => ({ ...ok(null), vehicleBrand: rows(brands) }))
})
