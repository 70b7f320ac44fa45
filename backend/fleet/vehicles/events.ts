/*
 * Repairs, accidents, disposals, recoveries and violations of vehicles are kept here. Each kind is
 * described once to ofVehicles, with its blank fields, its time field and its own checks, and gets
 * back the handlers that the routes below are wired to. Before a record is saved, its check sees
 * the row, the call and the vehicle. Repairs and disposals also feed statusOf, so adding,
 * finishing or deleting one can change the status a vehicle shows elsewhere.
 */
import type { ViolationReport } from '../../../src/qm/api/vehicleRecords.ts'
import { must, status } from '../../replies.ts'
import { desk, type StaffCall } from '../organisation/desk.ts'
import { staffPasswords } from '../organisation/staff.ts'
import { cars, type Car } from './cars.ts'
import { ofVehicles } from './keeper.ts'
import { customers, seesCustomer } from '../contracts/customers.ts'
import { leaseOf } from '../contracts/leases.ts'
import { accidents, disposals, recoveries, repairs, violations } from './records.ts'

/**
 * No driver is id 0 with an empty name; checkDriver accepts that pair.
 */
const driver = { driverId: 0, fullName: '' }
const photos = { remark: '', remarkImg: '' }
/** Sums are made in whole fen. */
const total = (amounts: number[]) => amounts.reduce((sum, amount) => sum + Math.round(amount * 100), 0) / 100

/** The record also shows in its driver's own app: who rents the vehicle, or another customer of the company. */
function checkDriver(call: StaffCall, car: Car, { driverId, fullName }: typeof driver, before?: typeof driver) {
  // An unchanged driver passes without a lookup, so an old record can still be edited after its
  // customer is gone or no longer visible.
  if (before && driverId === before.driverId && fullName === before.fullName) return
  const customer = call.find(customers, driverId)
  // The current renter is accepted without asking seesCustomer; any other customer must be visible
  // to the caller.
  const isKnown = !driverId || driverId === leaseOf(call, car.id)?.driverId
  must(isKnown || seesCustomer(call, customer), '该司机不存在或已被删除')
  // The name must belong to the id. With id 0 and no customer found, only an empty name passes.
  must(fullName === (customer?.fullName ?? ''), '司机信息已变更，请重新选择司机')
}

/**
 * Status '1' is an open order and '2' a finished one. An open order makes statusOf report the
 * vehicle as in repair if nothing else decides its status.
 */
export const repair = ofVehicles({
  of: repairs,
  name: '维保订单',
  blank: {
    ...driver,
    upholdFactory: '',
    upholdFleet: '',
    codeNo: '',
    thisKm: 0,
    repairTime: '',
    upholdReason: '',
    upholdDay: 0,
    ...photos,
    status: '1',
    itemList: [],
  },
  time: 'repairTime',
  byPlate: true,
  check({ upholdFactory, repairTime, ...row }, call, car) {
    // The stored row is found by the id in the body; without one there is nothing to compare, and
    // the driver is checked in full.
    checkDriver(call, car, row, call.find(repairs, call.body.id))
    must(upholdFactory.trim(), '维修厂不能为空')
    must(repairTime, '送修时间不能为空')
  },
  // The amount is not stored but added up from the items whenever the order is told. Prices of 0.1
  // and 0.2 become 10 and 20 fen, and so exactly 0.3.
  shown: ({ itemList }) => ({ upholdAmount: total(itemList.map(item => Number(item.paidPrice))) }),
})

export const accident = ofVehicles({
  of: accidents,
  name: '事故记录',
  blank: {
    ...driver,
    accidentType: 0,
    accidentDuty: 0,
    payMethod: 0,
    caseStatus: 0,
    bedangerTime: '',
    reportCode: '',
    reportPhone: '',
    reportTime: '',
    lossAmount: 0,
    receivableAmount: 0,
    payTime: '',
    mileage: 0,
    accidentAddress: '',
    accidentDescribe: '',
    remarkImg: '',
  },
  time: 'bedangerTime',
  check({ bedangerTime, ...row }, call, car) {
    must(bedangerTime, '事故时间不能为空')
    checkDriver(call, car, row, call.find(accidents, call.body.id))
  },
})

export const disposal = ofVehicles({
  of: disposals,
  name: '处置记录',
  blank: { handleType: 0, handleName: '', handleTime: '', handleCarphoto: false, ...photos },
  time: 'handleTime',
  check({ handleType }, call, { id }) {
    must(handleType, '处置方式不能为空')
    // A rented vehicle must come back first, because statusOf looks at disposals before leases and
    // would hide the lease.
    must(!leaseOf(call, id), '该车辆正在出租，请先退车')
    // A vehicle has one disposal at most. An edit leaves out its own row; an add has no id, so any
    // row for the vehicle refuses.
    must(!call.rows(disposals).some(each => each.carId === id && each.id !== Number(call.body.id)), '该车辆已处置')
  },
})

const recovery = ofVehicles({
  of: recoveries,
  name: '收车记录',
  blank: { reason: 0, trailerTims: '', address: '', people: '', img: '', remark: '' },
  time: 'trailerTims',
  byPlate: true,
  check: ({ reason }) => must(reason, '收车原因不能为空'),
  // The vehicle is told under these two spellings as well, and the delete route below compares
  // carnumber with them.
  shown: ({ carId }, { carNumber }) => ({ car_id: carId, carnumber: carNumber }),
})

export const violation = ofVehicles({
  of: violations,
  name: '违章记录',
  blank: { violationTime: '', degree: 0, reason: '', address: '', money: 0, isCL: '0', isJk: '1' },
  time: 'violationTime',
})

export default desk(({ post }) => {
  post('/api/AppCarUphold/GetCarUpholdList', repair.list)
  // The backend numbers the items itself: the form sends them all, with ids of its own for the new and changed ones.
  const numbered = <Body>(body: Body): Body => {
    const { itemList } = body as { itemList?: object[] }
    // Items are copied and their ids replaced. Adding the index keeps the ids apart within one
    // list, even though all are made in the same millisecond.
    return Array.isArray(itemList)
      ? { ...body, itemList: itemList.map((item, index) => ({ ...item, id: Date.now() + index })) }
      : body
  }
  // The status is set after the body is spread, so a new order starts open whatever the form says.
  post<object>('/api/AppCarUphold/Add', call => repair.add({ ...call, body: { ...numbered(call.body), status: '1' } }))
  post<object>('/api/AppCarUphold/Edit', call => repair.edit({ ...call, body: { ...numbered(call.body) } }))
  post('/api/AppCarUphold/GetDetail', repair.detail)
  post('/api/AppCarUphold/Delete', repair.remove)
  post<Record<string, unknown>>('/api/AppCarUphold/Accomplish', call => {
    const row = repair.found(call)
    // An order is finished only once; a second call is refused and changes nothing.
    must(row.status === '1', '该维保订单已完成')
    row.status = '2'
    return status.ok(1, '操作成功')
  })

  post('/api/AppCarAccident/GetCarAccidentList', accident.list)
  post('/api/AppCarAccident/Add', accident.add)
  post('/api/AppCarAccident/Edit', accident.edit)
  post('/api/AppCarAccident/GetDetail', accident.detail)
  // The plate in the body must fit the record's vehicle, so a stale screen cannot delete the wrong
  // one.
  post('/api/AppCarAccident/Delete', accident.removeOf('carNumber'))

  post('/api/AppCarHand/GetCarHandList', disposal.list)
  post('/api/AppCarHand/Add', disposal.add)
  post('/api/AppCarHand/Edit', disposal.edit)
  post('/api/AppCarHand/GetDetail', disposal.detail)
  post<Record<string, unknown>>('/api/AppCarHand/Delete', call => {
    // A refusal in here ends the call, so the message below is sent only after the record is gone.
    disposal.removeOf('carId')(call)
    return status.ok(1, '撤销成功')
  })

  post('/api/AppCarTrailer/GetrailerList', recovery.list)
  post('/api/AppCarTrailer/Add', recovery.add)
  post('/api/AppCarTrailer/Edit', recovery.edit)
  post('/api/AppCarTrailer/Delete', recovery.removeOf('carnumber'))

  post('/api/AppCarViolation/GetViolationList', violation.list)
  post<Record<string, unknown>>('/api/AppCarViolation/UpdateViolationsumById', call => {
    violation.found(call).isCL = String(call.body.iscl)
    return status.ok(1, '处理成功')
  })
  post<Record<string, string>>('/api/AppCarViolation/QueryViolation', call => {
    const { hphm = '', startDate = '', endDate = '' } = call.body
    // Dates are text such as 20240503, where the order of the characters is also the order of the
    // days.
    if (startDate > endDate) return status.refuse('开始时间不能晚于结束时间')
    const car = call.rows(cars).find(({ carNumber }) => carNumber === hphm)
    // The body is replaced so that the vehicle alone filters the records. An unknown plate becomes
    // -1, which fits no vehicle, and the report comes out empty.
    const found = violation.rows({ ...call, body: { carId: car?.id ?? -1 } }).filter(({ violationTime }) => {
      // "2024-05-03 08:10" becomes "20240503", the form of the two limits; both limit days are
      // included.
      const day = violationTime.slice(0, 10).replaceAll('-', '')
      return day >= startDate && day <= endDate
    })
    // Only the count leaves out handled violations, those with isCL '1'. The sums of money and
    // points take in every one found.
    const report: ViolationReport = {
      content: found.map(({ violationTime, address, reason, money, isCL }) => ({
        hphm,
        wfsj: violationTime,
        wfdz: address,
        wfms: reason,
        fkje: money,
        clbj: Number(isCL),
      })),
      wclcount: found.filter(({ isCL }) => isCL !== '1').length,
      ljfk: total(found.map(({ money }) => money)),
      ljkf: found.reduce((sum, { degree }) => sum + degree, 0),
    }
    return status.ok({ data: report })
  })
  post('/api/AppCarViolation/ViolationTs', () =>
    status.ok(
      null,
      '<p>查询结果来自交管平台，可能比实际违章晚1至3个工作日。</p><p>每次最多查询一年，<strong>同一车辆每天可查询5次</strong>。</p>',
    ),
  )
  // The answer is 5 at each call; queries are not counted.
  post('/api/AppCarViolation/GetSycs', () => status.ok(5))
  post<{ jgAccount: string; jgPassword: string }>('/api/AppCarViolation/Bd122add', ({ body, me, find }) => {
    if (!body.jgAccount?.trim() || !body.jgPassword) return status.refuse('账号和密码不能为空')
    // The account goes on the caller's own row and the password into staffPasswords, which must
    // already have a row with the same id.
    me.jgAccount = body.jgAccount.trim()
    find(staffPasswords, me.id)!.jgPassword = body.jgPassword
    return status.ok(1, '绑定成功')
  })
})
