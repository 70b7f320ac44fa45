/*
 * Makes up the 200 customers that the world starts with and decides who may see which. The first
 * 34 are renters with fixed names; after them every sixth id is a company and the others get drawn
 * names. Visibility goes from the customer to its fleet and from there to the fleet's `parent_id`,
 * which is put to `call.sees`. `seesCustomer` answers for one row and `seenCustomers` for the
 * whole list.
 */
import type { Customer } from '../../../src/qm/api/customers.ts'
import { random } from '../../random.ts'
import { daysAgo } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { fleets } from '../organisation/companies.ts'
import type { Eye } from '../organisation/desk.ts'

/** The fleet's name and the car come from their own rows. */
export type CustomerRow = Omit<Customer, 'cdName' | 'driverType'> & { driverType: number; inputTime: string }

/** Members of the app who rent here without having said so yet; one of them from two companies. */
const members: Record<number, { phone: string; fullName: string }> = {
  1: { phone: '19900000003', fullName: '黄建军' },
  4: { phone: '19900000001', fullName: '陈国栋' },
  11: { phone: '19900000001', fullName: '陈国栋（个体）' },
  20: { phone: '19900000005', fullName: '许诺' },
}

/** They rent the first 34 cars. */
const renters =
  '黄建军 马俊杰 王磊 陈国栋 孙立国 高建平 罗铁柱 梁文杰 彭浩 余海波 蔡辉 田甜 魏长青 薛凯 冯国栋 袁野 唐亮 蒋川 潘建华 许诺 曾彪 韩冬 苏福全 沈佳怡 叶婷婷 宋一鸣 秦宝山 邓成 胡鹏 徐子豪 周伟 谢玉珍 吴文斌 赵卫东'.split(
    ' ',
  )
/**
 * Spreading the string gives one surname per character: 50 of them, with 20 given names, make 1000
 * possible names for the 166 customers after the renters.
 */
const surnames = [
  ...'陈林黄张李王吴刘蔡杨许郑谢郭洪邱曾廖赖徐周叶苏庄江吕何罗高萧潘简朱钟彭詹胡施沈余卢梁赵颜柯翁魏孙戴范',
]
const givenNames =
  '志强 秀英 国华 建国 丽娟 伟明 晓燕 海涛 永福 美兰 家豪 振宇 文斌 玉梅 德胜 金凤 少华 春生 雪芬 耀东'.split(' ')
/**
 * Three of the names contain &, # or %, characters with a meaning of their own in URLs.
 */
const firms = '顺联 捷达 粤丰 广通 恒运 骏马 新港 鹏远 宏图 万里 R&D一号 速配#2 100%准时'.split(' ')
const streets = [
  '宝安区新安街道兴华一路',
  '龙岗区坂田街道五和大道',
  '白云区石井街道石沙路',
  '南沙区港前大道',
  '厚街镇家具大道',
]

export const customers = collection<CustomerRow>('id', () => {
  // Every drawn value below comes from this one source, in the order of the rows.
  const chance = random('customers')
  /** Records are looked for by name: nobody shares theirs. */
  const names = new Set(renters)
  // Draws again until the name is new. That ends only while free combinations are left, so many
  // more rows would need more names.
  const newName = (): string => {
    const name = chance.pick(surnames) + chance.pick(givenNames)
    if (names.has(name)) return newName()
    names.add(name)
    return name
  }
  return Array.from({ length: 200 }, (_, index) => {
    const id = index + 1
    // The ids 36, 42 and so on up to 198. The renters stay persons although some of their ids
    // divide by six.
    const isFirm = id > 34 && id % 6 === 0
    // `members` goes before `renters`: id 11 is 陈国栋（个体） and not 蔡辉, and shares its phone with id
    // 4.
    const name = members[id]?.fullName ?? renters[index] ?? newName()
    const number = Math.floor(id / 6)
    // Remainder and quotient together keep the company names apart. Id 84 gives number 14, so firm
    // 1 and city 1: 捷达物流（广州）有限公司. Three cities last up to number 38; from id 234 on a fourth would
    // be needed.
    const firm = `${firms[number % firms.length]}物流（${['深圳', '广州', '东莞'][Math.floor(number / firms.length)]}）有限公司`
    // Card numbers end in 1000 + id, which makes them unique: id 7 ends in 1007. Emergency
    // contacts are filled in for persons whose id divides by three. Id 1 is put 700 days back and
    // is older than all the others, whose age is 2.3 days times their id.
    return {
      id,
      companyId: (index % 5) + 1,
      driverType: isFirm ? 2 : 1,
      fullName: isFirm ? firm : name,
      cardNo: isFirm
        ? ''
        : `4403${chance.whole(10, 99)}19${chance.whole(68, 99)}0${chance.whole(1, 9)}${chance.whole(10, 28)}${1000 + id}`,
      sex: id % 7 === 3 ? 0 : 1,
      phone: members[id]?.phone ?? `1${chance.pick([35, 36, 38, 59, 77, 86])}${chance.whole(10_000_000, 99_999_999)}`,
      address: `${id % 5 < 2 ? '深圳市' : '广州市'}${streets[id % 5]}${chance.whole(1, 320)}号`,
      urgentContacts: isFirm || id % 3 ? '' : `${name[0]}${chance.pick(givenNames)}`,
      urgentPhone: isFirm || id % 3 ? '' : `139${chance.whole(10_000_000, 99_999_999)}`,
      urgentCardNo: '',
      relation: isFirm || id % 3 ? '' : chance.pick(['配偶', '兄弟', '父亲']),
      jzType: isFirm ? 0 : chance.pick([3, 4, 5, 6]),
      inputPeople: ['黄文静', '马晓东', '袁浩然'][id % 3]!,
      jzlzTime: isFirm ? '' : `20${chance.whole(10, 19)}-0${chance.whole(1, 9)}-${chance.whole(10, 28)}`,
      remark: id === 1 ? '每月5号前后到账，联系不上时打他爱人电话。' : '',
      remarkImg: '',
      inputTime: daysAgo(id === 1 ? 700 : id * 2.3),
    }
  })
})

/**
 * A customer whose fleet is gone belongs to company 0.
 */
export const companyOfCustomer = (world: World, { companyId }: CustomerRow) =>
  world.find(fleets, companyId)?.parent_id ?? 0
/**
 * Takes undefined as well, so the result of a lookup can be passed straight in and is known to be
 * a row afterwards.
 */
export const seesCustomer = (call: Eye, row: CustomerRow | undefined): row is CustomerRow =>
  !!row && call.sees({ companyId: companyOfCustomer(call, row) })
export const seenCustomers = (call: Eye): CustomerRow[] => {
  // The fleets are judged once, before the customers are gone through, instead of once for each
  // customer.
  const theirs = new Set(call.rows(fleets).flatMap(row => (call.sees({ companyId: row.parent_id }) ? [row.id] : [])))
  // Newest first. `filter` has made a new array, so sorting leaves the stored order alone.
  return call
    .rows(customers)
    .filter(({ companyId }) => theirs.has(companyId))
    .sort((a, b) => b.inputTime.localeCompare(a.inputTime))
}
