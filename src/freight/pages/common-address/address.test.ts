import { h } from 'vue'
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import { addresses } from '#backend/fleet/freight/partners'
import { navigateTo, onPicked } from '@/runtime'
import { placeOf, type Place } from '../../components/places'

const FUYONG: Place = {
  province: '广东省',
  city: '深圳市',
  district: '宝安区',
  address: '福海大道128号',
  addrName: '福永物流园',
  latitude: '22.6712',
  longitude: '113.8155',
  contacts: '林海涛',
  contactsTel: '13500061001',
}

/** A form that has a point of its route filled in. */
async function choosing(page: string, point?: Partial<Place>) {
  const handed: unknown[] = []
  const query = { index: 2, ...(point && { item: JSON.stringify(point) }) }
  const app = await openWith(
    () => {
      onPicked('chooseAddress', picked => handed.push(picked))
      return () => h('button', { onClick: () => navigateTo(`freight/pages/${page}`, query) }, '选择')
    },
    { as: 'freight' },
  )
  await app.tap('选择')
  return { app, handed }
}

test('a new point: region and address are asked for, and the map service says where that is', async () => {
  const { app, handed } = await choosing('issue-order/chooseAddress')
  await app.tap('确定')
  expect(app.text()).toContain('请选择省市区')
  await app.wait(3000)
  await app.choose('省市区', '广东省', '东莞市', '虎门镇')
  await app.tap('确定')
  expect(app.text()).toContain('请输入详细地址')
  await app.type('详细地址', '银龙路25号')
  await app.type('联系人', '冯少芬')
  await app.tap('确定')
  expect(handed).toEqual([
    {
      index: 2,
      province: '广东省',
      city: '东莞市',
      district: '虎门镇',
      address: '银龙路25号',
      addrName: '',
      latitude: expect.stringMatching(/^23\.\d+$/),
      longitude: expect.stringMatching(/^113\.\d+$/),
      contacts: '冯少芬',
      contactsTel: '',
    },
  ])
})

test.each([
  // who is there has nothing to do with where it is
  ['联系人', '赵师傅', { ...FUYONG, contacts: '赵师傅' }],
  // an addition leads to the same gate
  ['详细地址', '福海大道128号3号库', { ...FUYONG, address: '福海大道128号3号库' }],
  // nobody knows this one: no truck may be sent to the old place
  ['详细地址', '老地方', { ...FUYONG, address: '老地方', addrName: '', latitude: '', longitude: '' }],
])('a point whose %s is now %s', async (field, text, point) => {
  const { app, handed } = await choosing('issue-order/chooseAddress', FUYONG)
  await app.type(field, text)
  await app.tap('确定')
  expect(handed).toEqual([{ index: 2, ...point }])
})

test('a street that gets its number lies where that house stands', async () => {
  const { app, handed } = await choosing('issue-order/chooseAddress', {
    ...FUYONG,
    address: '福海大道',
    latitude: '22.9',
  })
  await app.type('详细地址', '福海大道128号')
  await app.tap('确定')
  expect(app.sent('inputtips')).toHaveLength(1)
  expect(handed).toMatchObject([
    { address: '福海大道128号', addrName: '', latitude: expect.not.stringMatching('22.9') },
  ])
})

test('another district has other addresses, and another position', async () => {
  const { app, handed } = await choosing('issue-order/chooseAddress', FUYONG)
  await app.choose('省市区', '南山区')
  await app.tap('确定')
  expect(app.text()).toContain('请输入详细地址')
  app.fail('inputtips')
  await app.type('详细地址', '临海大道59号')
  await app.tap('确定')
  expect(handed).toMatchObject([{ district: '南山区', address: '临海大道59号', latitude: '', longitude: '' }])
})

test('a county that belongs to no city is one itself', async () => {
  const { app, handed } = await choosing('issue-order/chooseAddress')
  await app.choose('省市区', '湖北省', '省直辖县', '仙桃市')
  await app.type('详细地址', '仙桃大道1号')
  await app.tap('确定')
  expect(handed).toMatchObject([{ province: '湖北省', city: '仙桃市', district: '仙桃市' }])
})

test('a map service that stays silent holds nobody up', async () => {
  const { app, handed } = await choosing('issue-order/chooseAddress', { ...FUYONG, latitude: '', longitude: '' })
  app.hold('inputtips')
  await app.tap('确定')
  expect(handed).toEqual([])
  await app.wait(4000)
  expect(handed).toMatchObject([{ addrName: '福永物流园', latitude: '' }])
})

test('a place chosen on the map brings its address, in a municipality too', async () => {
  const near = { ...FUYONG, latitude: '31.2304', longitude: '121.4737' }
  const { app, handed } = await choosing('issue-order/chooseAddress', near)
  await app.tap('定位')
  app.fail('regeo')
  await app.tap('确定', 1)
  expect(app.text()).toContain('获取地理位置失败')
  expect(app.text()).toContain('福海大道128号')
  await app.tap('定位')
  await app.tap('确定', 1)
  await app.tap('确定')
  expect(handed).toMatchObject([
    { province: '上海市', city: '上海市', address: expect.stringMatching(/^物流大道\d+号$/), addrName: '' },
  ])
  expect(Number((handed as Place[])[0]!.latitude)).toBeCloseTo(31.23, 2)
  expect(app.sent('inputtips')).toEqual([])
})

test('an address from the book is handed over as it is, from the point and from the list', async () => {
  for (const page of ['issue-order/chooseAddress', 'common-address/common-address']) {
    const { app, handed } = await choosing(page)
    await app.tap('小榄电商仓')
    expect(handed).toEqual([
      {
        index: 2,
        province: '广东省',
        city: '中山市',
        district: '小榄镇',
        address: '工业大道中28号',
        addrName: '小榄电商仓',
        latitude: '22.6705',
        longitude: '113.2502',
        contacts: '叶志豪',
        contactsTel: '13500061009',
      },
    ])
  }
})

test('the book is sifted, and kept', async () => {
  const app = await openPage('freight/pages/common-address/common-address?index=1', { as: 'freight' })
  const asked = () => app.sent('GetAddressList').at(-1)!.body
  await app.tap('装货地')
  expect(asked()).toEqual({ pageSize: 10, pageIndex: 1, tag: '装货地', keyword: '' })
  expect(app.text()).not.toContain('前海综合保税区')
  await app.tap('装货地')
  expect(app.text()).toContain('前海综合保税区')

  await app.tap('添加地址')
  await app.choose('省市区', '广东省', '深圳市', '南山区')
  await app.type('详细地址', '科苑路15号')
  await app.type('标签', '卸货地')
  await app.tap('确定')
  expect(app.sent('InsertCommaddressInfo')[0]!.body).toMatchObject([
    { id: 0, district: '南山区', chooseAddress: false },
  ])
  await app.tap('管理')
  await app.tap('编辑')
  await app.type('联系方式', '13500061099')
  await app.tap('确定')
  const kept = app.backend.rows(addresses).filter(({ address }) => address === '科苑路15号')
  expect(kept).toMatchObject([{ tag: '卸货地', contactsTel: '13500061099' }])
  await app.tap('删除')
  await app.tap('确定')
  expect(app.text()).not.toContain('科苑路15号')
})

test('the oldest of many addresses can still be changed', async () => {
  const app = await openPage('freight/pages/common-address/add?id=61', {
    as: 'freight',
    prepare({ rows, add, find }) {
      const oldest = find(addresses, 61)!
      while (rows(addresses).length <= 1000) add(addresses, id => ({ ...oldest, id }))
    },
  })
  await app.type('联系人', '赵师傅')
  await app.tap('确定')
  expect(app.backend.find(addresses, 61)).toMatchObject({ contacts: '赵师傅' })
})

test('a place in an address fills its fields with texts only', () => {
  const told = { city: '深圳市', address: { a: 1 }, contacts: ['甲'], latitude: 22.6, isOwn: true }
  expect(placeOf(told)).toEqual({ ...placeOf(), city: '深圳市', latitude: '22.6' })
})
