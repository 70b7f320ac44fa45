import { cities } from '../catalogue/cities.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import type { World } from '../world.ts'

/** Where an address lies: in the middle of its city. */
function geocode({ rows }: World, address = '') {
  const city = rows(cities).find(each => address.includes(each.cityName))
  return city ? ok({ lat: city.latitude, lng: city.longitude }) : refuse('没有找到这个地址')
}

export default content(({ get, post }) => {
  get('/api/Index/GetCityByid', ({ rows }) =>
    ok(rows(cities).map(({ cityId, cityName, province }) => ({ cityId, cityName, province }))),
  )

  /* one path, asked in two ways */
  get('/api/UsedCar/GetgeocoderLatitude', call => geocode(call, call.query.Address))
  post<{ address: string }>('/api/UsedCar/GetgeocoderLatitude', call => geocode(call, call.body.address))
})
