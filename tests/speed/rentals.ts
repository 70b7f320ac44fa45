import type { Measure } from '../bench.ts'

const names = ['中面', '轻卡']
/** one class with half of the series, each by the name that it is looked for under */
const half = (index: number) => ({
  name: names[index],
  list: Array.from({ length: 250 }, (_, at) => ({
    ...{ carId: index * 250 + at + 1, carName: `${names[index]}${at + 1}号`, photo: '/uploads/car/van~1~side.jpg' },
    ...{ leasePrice: 2500, maxLeasePrice: 3800, minXuHang: 200, maxXuHang: 260, minvolume: 5, maxvolume: 6 },
  })),
})

export default [
  {
    name: 'another class of 500 series for rent',
    at: 'pages/rentalCar/rentalCar',
    list: 'GetRentSeriesListNew',
    rows: 2,
    row: half,
    first: async phone => {
      await phone.tap('中面')
      await phone.sees('中面8号')
    },
    act: phone => phone.tap('轻卡'),
    shows: 'article h3',
    text: '轻卡1号',
    within: 100,
  },
] satisfies Measure[]
