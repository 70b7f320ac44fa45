import { cities } from '../catalogue/cities.ts'
import { ok } from '../replies.ts'
import { content } from '../routes.ts'

export default content(({ get }) => {
  get('/api/Index/GetCityByid', ({ rows }) =>
    ok(rows(cities).map(({ cityId, cityName, province }) => ({ cityId, cityName, province }))),
  )
})
