/*
 * Answers the desk's calls about customers: lists, details, adding, editing and deleting, plus the
 * reading of identity photos. Adding and editing send the body through `taken`, which builds a
 * checked row before anything is stored, while details, editing and deleting reach their row
 * through `found`, which refuses customers the caller may not see. A customer's `companyId` is the
 * id of a fleet, and the company that decides about visibility is that fleet's `parent_id`. The
 * photo calls touch no customer; they answer from the name of the uploaded file.
 */
import type { CustomerRecord, CustomerToSave } from '../../../src/qm/api/customers.ts'
import { encryptDES } from '../../../src/utils/cipher.ts'
import { isPhone } from '../../../src/utils/text.ts'
import { files } from '../../files.ts'
import { must, mustTell, status } from '../../replies.ts'
import { now } from '../../time.ts'
import type { World } from '../../world.ts'
import { releaseDriver } from '../drivers/members.ts'
import { fleets } from '../organisation/companies.ts'
import { desk, type Eye } from '../organisation/desk.ts'
import { cars, modelOf } from '../vehicles/cars.ts'
import { contracts, holdsCar, monthlyRent, type Contract } from './contracts.ts'
import { companyOfCustomer, customers, seenCustomers, seesCustomer, type CustomerRow } from './customers.ts'

/**
 * A customer may have several such contracts at once. `tell` takes the first of them, `leasing`
 * takes each.
 */
const leasesOf = (world: World, customerId: number): Contract[] =>
  world.rows(contracts).filter(contract => contract.customerId === customerId && holdsCar(contract))

/** The customers who have a car now, once for each car. */
export const leasing = (call: Eye): { customer: CustomerRow; contract: Contract }[] =>
  seenCustomers(call).flatMap(customer => leasesOf(call, customer.id).map(contract => ({ customer, contract })))

/**
 * The card number is kept as typed and encrypted on its way out. `cdName` and the car are looked
 * up at each call, so a renamed fleet shows at once.
 */
function tell(world: World, row: CustomerRow): CustomerRecord {
  // Without a lease there is no car, and the answer then lacks `carNumber` and `carId` altogether
  // instead of carrying blanks.
  const car = world.find(cars, leasesOf(world, row.id)[0]?.carId)
  return {
    ...row,
    cdName: world.find(fleets, row.companyId)?.name ?? '',
    cardNo: encryptDES(row.cardNo),
    ...(car && { carNumber: car.carNumber, carId: car.id }),
  }
}

/**
 * The keys are the list of what a caller may set, and the values say both what a missing field
 * becomes and whether it is kept as a number or as text. A field added here is taken from the body
 * without further code.
 */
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
/**
 * Turns a sent body into a row without `id` and `inputTime`, or refuses. `id` is given when
 * editing, so that the customer isn't compared with itself.
 */
function taken(
  call: Eye,
  body: Partial<CustomerToSave>,
  driverType: number,
  id?: number,
): Omit<CustomerRow, 'id' | 'inputTime'> {
  // A body of `{ companyId: '3', fullName: ' 王磊 ', id: 9 }` becomes companyId 3 and fullName '王磊',
  // with sex 1 and the other blanks filled in; the id is dropped because `fields` doesn't name it.
  const row = Object.fromEntries(
    Object.entries(fields).map(([name, blank]) => {
      const sent = body[name as keyof typeof fields] ?? blank
      return [name, typeof blank === 'number' ? Number(sent) : String(sent).trim()]
    }),
  ) as typeof fields
  // A body without a fleet has companyId 0 here and is refused along with fleets of companies that
  // the caller can't see.
  const fleet = call.find(fleets, row.companyId)
  must(fleet && call.sees({ companyId: fleet.parent_id }), '车队不能为空')
  mustTell(body, { cdName: fleet.name }, '车队信息已变更，请重新选择车队')
  mustTell(body, { driverType }, '客户类型不正确')
  must(row.fullName, '名称不能为空')
  must(isPhone(row.phone), '请输入正确的手机号')
  must(driverType === 2 || row.cardNo, '身份证不能为空')
  // Everyone in the same company counts, whichever of its fleets they belong to. The same person
  // may therefore be a customer of two companies. When adding, `id` is undefined and nobody is
  // left out.
  const colleagues = call
    .rows(customers)
    .filter(each => each.id !== id && companyOfCustomer(call, each) === fleet.parent_id)
  // Companies, type 2, need no card number and are not compared by it; otherwise two of them with
  // an empty one would clash.
  must(driverType === 2 || !colleagues.some(each => each.cardNo === row.cardNo), '该身份证已有客户，不可重复添加')
  return { ...row, driverType }
}

/** What is read from a photo named "test…". Of one named "test… blurred" only the first field can be made out. */
function read(call: World & { body: { image: string } }, answer: object): object {
  // The path is looked up with exactly one leading slash, so 'a.png' and '/a.png' find the same
  // file. An unknown file has an empty name, matches neither pattern and yields an empty answer.
  const name = call.find(files, `/${String(call.body.image).replace(/^\//, '')}`)?.name ?? ''
  if (!/测试|test/i.test(name)) return {}
  return /模糊|blurred/i.test(name) ? Object.fromEntries(Object.entries(answer).slice(0, 1)) : answer
}

export default desk(({ post }) => {
  // What the lists may show of a customer. The card number and address stay out.
  const short = ({ id, fullName, phone, driverType }: CustomerRow) => ({ id, fullName, phone, driverType })
  // Absent and unseen customers get the same refusal, so the answer doesn't tell which it was.
  // What comes back is the stored row itself: editing writes into it and deleting compares by
  // identity.
  const found = (call: Eye & { body: { id?: unknown } }) => {
    const row = call.find(customers, call.body.id)
    must(seesCustomer(call, row), '该客户不存在或已被删除')
    return row
  }

  for (const action of ['GetSjDriverList', 'GetSjDriverPhoneList'])
    post(`/api/AppSjDriver/${action}`, call => {
      const all = seenCustomers(call)
      // Names are looked up for the rows of one page, while `count` below is that of the whole
      // list.
      const data = call.page(all).map(row => ({
        ...short(row),
        cdName: call.find(fleets, row.companyId)?.name ?? '',
        createTime: row.inputTime,
      }))
      return status.ok({ data, count: all.length })
    })
  // A customer with two cars takes two lines with the same `id`, and `count` counts cars, not
  // persons.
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

  // The path decides the type. A body that names another `driverType` is held against it in
  // `taken`.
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
        // `row` has no `id` of its own, so spreading it after `id` can't overwrite the new one.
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
        // A company can't be edited through the path for persons, nor a person through that for
        // companies.
        const row = found(call)
        must(row.driverType === driverType, '客户类型不能修改')
        // `taken` has finished before `Object.assign` writes anything, so a refusal leaves the row
        // as it was. `id` and `inputTime` are not in its result and survive.
        Object.assign(row, taken(call, call.body, driverType, row.id))
        return status.ok(row.id, '修改成功')
      },
      ['AppSjDriver', 'Edit'],
    )
  post<{ id: number }>('/api/AppSjDriver/Delete', call => {
    const row = found(call)
    const own = call.rows(contracts).filter(({ customerId }) => customerId === row.id)
    // Any contract prevents deletion. This check comes first so that statuses 1 and 3 get the more
    // telling message; after the next one it could not be reached.
    must(!own.some(({ signStatus }) => [1, 3].includes(signStatus)), '该客户有执行中的合同，不能删除')
    must(!own.length, '该客户有签约记录，不能删除')
    call.remove(customers, each => each === row)
    releaseDriver(call, row.id)
    return status.ok(1, '删除成功')
  })

  // Shared by both kinds of card. In each answer below the first key matters, since it is the one
  // field left of a blurred photo: `gmsfhm` in one, `zjcx` in the other.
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
