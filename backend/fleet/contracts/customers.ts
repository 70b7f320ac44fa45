import type { Customer, CustomerRecord, CustomerToSave } from '../../../src/qm/api/customers.ts'
import { encryptDES } from '../../../src/utils/cipher.ts'
import { isPhone } from '../../../src/utils/text.ts'
import { files } from '../../files.ts'
import { random } from '../../random.ts'
import { must, status } from '../../replies.ts'
import { daysAgo, now } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { fleets } from '../organisation/companies.ts'
import { releaseDriver } from '../drivers/members.ts'
import { desk, type Eye } from '../organisation/desk.ts'
import { cars } from '../vehicles/cars.ts'
import { modelOf } from '../vehicles/file.ts'
import { contracts, holdsCar, monthlyRent, type Contract } from './contracts.ts'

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
const surnames = [
  ...'陈林黄张李王吴刘蔡杨许郑谢郭洪邱曾廖赖徐周叶苏庄江吕何罗高萧潘简朱钟彭詹胡施沈余卢梁赵颜柯翁魏孙戴范',
]
const givenNames =
  '志强 秀英 国华 建国 丽娟 伟明 晓燕 海涛 永福 美兰 家豪 振宇 文斌 玉梅 德胜 金凤 少华 春生 雪芬 耀东'.split(' ')
const firms = '顺联 捷达 粤丰 广通 恒运 骏马 新港 鹏远 宏图 万里 R&D一号 速配#2 100%准时'.split(' ')
const streets = [
  '宝安区新安街道兴华一路',
  '龙岗区坂田街道五和大道',
  '白云区石井街道石沙路',
  '南沙区港前大道',
  '厚街镇家具大道',
]

export const customers = collection<CustomerRow>('id', () => {
  const chance = random('customers')
  /** Records are looked for by name: nobody shares theirs. */
  const names = new Set(renters)
  const newName = (): string => {
    const name = chance.pick(surnames) + chance.pick(givenNames)
    if (names.has(name)) return newName()
    names.add(name)
    return name
  }
  return Array.from({ length: 200 }, (_, index) => {
    const id = index + 1
    const isFirm = id > 34 && id % 6 === 0
    const name = members[id]?.fullName ?? renters[index] ?? newName()
    const number = Math.floor(id / 6)
    const firm = `${firms[number % firms.length]}物流（${['深圳', '广州', '东莞'][Math.floor(number / firms.length)]}）有限公司`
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

const companyOf = (world: World, { companyId }: CustomerRow) => world.find(fleets, companyId)?.parent_id ?? 0
export const seesCustomer = (call: Eye, row: CustomerRow | undefined): row is CustomerRow =>
  !!row && call.sees({ companyId: companyOf(call, row) })
export const seenCustomers = (call: Eye): CustomerRow[] => {
  const theirs = new Set(call.rows(fleets).flatMap(row => (call.sees({ companyId: row.parent_id }) ? [row.id] : [])))
  return call
    .rows(customers)
    .filter(({ companyId }) => theirs.has(companyId))
    .sort((a, b) => b.inputTime.localeCompare(a.inputTime))
}

const leaseOf = (world: World, customerId: number): Contract | undefined =>
  world.rows(contracts).find(contract => contract.customerId === customerId && holdsCar(contract))

/** The customers who have a car now, with their leases: the list of renters, and their number. */
export const leasing = (call: Eye): { customer: CustomerRow; contract: Contract }[] =>
  seenCustomers(call).flatMap(customer => {
    const contract = leaseOf(call, customer.id)
    return contract ? [{ customer, contract }] : []
  })

function tell(world: World, row: CustomerRow): CustomerRecord {
  const car = world.find(cars, leaseOf(world, row.id)?.carId)
  return {
    ...row,
    cdName: world.find(fleets, row.companyId)?.name ?? '',
    cardNo: encryptDES(row.cardNo),
    ...(car && { carNumber: car.carNumber, carId: car.id }),
  }
}

const fields = {
  companyId: 0,
  fullName: '',
  cardNo: '',
  sex: 1,
  phone: '',
  address: '',
  urgentContacts: '',
  urgentPhone: '',
  urgentCardNo: '',
  relation: '',
  jzType: 0,
  inputPeople: '',
  jzlzTime: '',
  remark: '',
  remarkImg: '',
}
function taken(
  call: Eye,
  body: Partial<CustomerToSave>,
  driverType: number,
  id?: number,
): Omit<CustomerRow, 'id' | 'inputTime'> {
  const row = Object.fromEntries(
    Object.entries(fields).map(([name, blank]) => {
      const sent = body[name as keyof typeof fields] ?? blank
      return [name, typeof blank === 'number' ? Number(sent) : String(sent).trim()]
    }),
  ) as typeof fields
  const fleet = call.find(fleets, row.companyId)
  must(fleet && call.sees({ companyId: fleet.parent_id }), '车队不能为空')
  must(row.fullName, '名称不能为空')
  must(isPhone(row.phone), '请输入正确的手机号')
  must(driverType === 2 || row.cardNo, '身份证不能为空')
  const colleagues = call.rows(customers).filter(each => each.id !== id && companyOf(call, each) === fleet.parent_id)
  must(driverType === 2 || !colleagues.some(each => each.cardNo === row.cardNo), '该身份证已有客户，不可重复添加')
  return { ...row, driverType }
}

/** What is read from a photo named "test…". Of one named "test… blurred" only the first field can be made out. */
function read(call: World & { body: { image: string } }, answer: object): object {
  const name = call.find(files, `/${String(call.body.image).replace(/^\//, '')}`)?.name ?? ''
  if (!/测试|test/i.test(name)) return {}
  return /模糊|blurred/i.test(name) ? Object.fromEntries(Object.entries(answer).slice(0, 1)) : answer
}

export default desk(({ post }) => {
  const short = ({ id, fullName, phone, driverType }: CustomerRow) => ({ id, fullName, phone, driverType })
  const found = (call: Eye & { body: { id?: unknown } }) => {
    const row = call.find(customers, call.body.id)
    must(seesCustomer(call, row), '该客户不存在或已被删除')
    return row
  }

  for (const action of ['GetSjDriverList', 'GetSjDriverPhoneList'])
    post(`/api/AppSjDriver/${action}`, call => {
      const all = seenCustomers(call)
      const data = call.page(all).map(row => ({
        ...short(row),
        cdName: call.find(fleets, row.companyId)?.name ?? '',
        createTime: row.inputTime,
      }))
      return status.ok({ data, count: all.length })
    })
  post('/api/AppSjDriver/GetDriverleaseList', call => {
    const all = leasing(call)
    const data = call.page(all).map(({ customer: { id, fullName }, contract }) => ({
      id,
      fullName,
      modelName: modelOf(call, { model: call.find(cars, contract.carId)?.model ?? 0 }).modelName,
      contractType: contract.contractType,
      carNumber: call.find(cars, contract.carId)?.carNumber ?? '',
      amount: monthlyRent(contract),
      endTime: contract.endTime,
    }))
    return status.ok({ data, count: all.length })
  })
  // Both list persons and companies, whatever type is asked for.
  for (const action of ['GetSjDriverAllList', 'GetSjDriverPhoneXlList'])
    post(`/api/AppCommon/${action}`, call => status.ok(seenCustomers(call).map(short)))

  post<{ id: number }>('/api/AppSjDriver/GetDetail', call => status.ok(tell(call, found(call))))

  for (const [action, driverType] of [
    ['Add', 1],
    ['AddCompany', 2],
  ] as const)
    post<CustomerToSave>(
      `/api/AppSjDriver/${action}`,
      call => {
        // The vehicle desk has a right of its own for it.
        must(call.may('AppSjDriver', 'Add') || call.may('AppCarinfo', 'AddDriver'), '无权限访问')
        const row = taken(call, call.body, driverType)
        return status.ok(call.add(customers, id => ({ id, ...row, inputTime: now() })).id, '新增成功')
      },
      'open',
    )
  for (const [action, driverType] of [
    ['Edit', 1],
    ['EditCompany', 2],
  ] as const)
    post<CustomerToSave>(
      `/api/AppSjDriver/${action}`,
      call => {
        const row = found(call)
        must(row.driverType === driverType, '客户类型不能修改')
        Object.assign(row, taken(call, call.body, driverType, row.id))
        return status.ok(row.id, '修改成功')
      },
      ['AppSjDriver', 'Edit'],
    )
  post<{ id: number }>('/api/AppSjDriver/Delete', call => {
    const row = found(call)
    const own = call.rows(contracts).filter(({ customerId }) => customerId === row.id)
    must(!own.some(({ signStatus }) => [1, 3].includes(signStatus)), '该客户有执行中的合同，不能删除')
    must(!own.length, '该客户有签约记录，不能删除')
    call.remove(customers, each => each === row)
    releaseDriver(call, row.id)
    return status.ok(1, '删除成功')
  })

  const person = { xm: '钟家豪', xb: '男', zz: '深圳市南山区粤海街道科苑路15号' }
  const number = '440301199003077654'
  post<{ image: string }>(
    '/api/AppCommon/IdentificationImgBaiduSfz',
    call => status.ok(read(call, { gmsfhm: number, ...person })),
    'open',
  )
  post<{ image: string }>(
    '/api/AppCommon/IdentificationImgBaiduJSZ',
    call => status.ok(read(call, { zjcx: 'B2', cclzrq: '20150618', ...person, zh: number })),
    'open',
  )
})
