import type { Measure } from '../bench.ts'

export default [
  {
    name: 'from the workshop’s figures to its workbench',
    as: 'workshop',
    at: 'maintenance/pages/index/index',
    async first(phone) {
      await phone.tap('工作台')
      await phone.tap('统计')
      await phone.sees('总产值(元)')
    },
    act: phone => phone.tap('工作台'),
    shows: '.door-tiles--titled',
    within: 100,
  },
] satisfies Measure[]
