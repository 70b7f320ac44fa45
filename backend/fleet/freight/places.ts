/*
 * Parses a small text table once, when the module loads, into route points that keep the table's
 * order. Other code names a place by its index in that list, so a new place belongs at the end:
 * put in between, it would shift the stops chosen elsewhere. wayOver turns such indexes into a
 * route and its length.
 */
import type { RoutePoint } from '../../../src/freight/api/cargo.ts'
import { getDistance } from '../../../src/utils/geo.ts'

/** Where goods come from and go to: name, region, address, position (GCJ-02), who is there. */
export const places: RoutePoint[] =
  `福永物流园|广东省 深圳市 宝安区|福永街道福海大道128号|22.6712 113.8155|林海涛 13500061001
平湖物流基地|广东省 深圳市 龙岗区|平湖街道平安大道8号3号库月台12|22.6841 114.1360|何佩琪 13600020031
虎门服装城|广东省 东莞市 虎门镇|银龙路富民商务中心北门|22.8192 113.6738|冯少芬 13500061003
石井建材市场|广东省 广州市 白云区|石井街道石沙路1388号B区|23.2046 113.2231|区志明 020-86310034
|广东省 佛山市 顺德区|乐从镇家具大道国际家具博览中心西侧卸货区|22.9490 113.1012|梁耀祖 13600020032
南沙港三期|广东省 广州市 南沙区|龙穴大道南9号|22.6520 113.6829|值班室 020-34663300
松山湖冷库|广东省 东莞市 寮步镇|松山湖大道66号|22.9731 113.8702|黎嘉怡 13600020035
前海综合保税区|广东省 深圳市 南山区|临海大道59号海运中心口岸楼一楼报关大厅旁10号门|22.5236 113.8987|蒋雨桐 13600020033
小榄电商仓|广东省 中山市 小榄镇|工业大道中28号|22.6705 113.2502|叶志豪 13500061009
水口批发市场|广东省 惠州市 惠城区|水口街道龙湖大道|23.1190 114.4880|
青浦分拨中心|上海市 上海市 青浦区|华徐公路3029弄28号|31.1905 121.2291|姚梓琪 13500061011`
    .split('\n')
    .map(line => {
      // A missing part becomes an empty string, so the row without a contact still yields contacts
      // and contactsTel.
      const [addrName = '', region = '', address = '', position = '', person = ''] = line.split('|')
      const [province = '', city = '', district = ''] = region.split(' ')
      const [latitude = '', longitude = ''] = position.split(' ')
      const [contacts = '', contactsTel = ''] = person.split(' ')
      return { province, city, district, address, addrName, latitude, longitude, contacts, contactsTel }
    })

/** A way from place to place, and how long it is by road. */
export function wayOver(...stops: number[]): { cargoRoute: RoutePoint[]; distance: number } {
  const cargoRoute = stops.map(stop => places[stop]!)
  // Pairs each stop with the one before it: stops 1, 2, 6 give two legs, a single stop none and
  // distance 0.
  const legs = cargoRoute.slice(1).map((to, index) => {
    const from = cargoRoute[index]!
    return Number(getDistance(from.latitude, from.longitude, to.latitude, to.longitude)) * 1.3
  })
  // Rounds once, after adding, so that the rounding of legs can't pile up.
  return { cargoRoute, distance: Math.round(legs.reduce((a, b) => a + b, 0) * 100) / 100 }
}
