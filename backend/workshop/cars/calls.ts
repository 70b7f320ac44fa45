import { paged } from '../../replies.ts'
import { desk } from '../desk.ts'
import { cars, isAbout, pickedCar } from './cars.ts'

export default desk(({ post }) => {
  post<{ customName?: string; keyword?: string }>('/api/CommonApp/GetCustomersCarXl', call => {
    const { body, rows, sees } = call
    const theirs = rows(cars).flatMap(row => (sees(row) ? [pickedCar(call, row)] : []))
    return paged(
      call,
      theirs.filter(row => isAbout(body.customName || body.keyword, row)).sort((a, b) => b.id - a.id),
    )
  })
})
