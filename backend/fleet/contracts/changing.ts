/*
 * Answers the calls that move a running lease to another car or customer, take a car back, and
 * list what has moved or is overdue. The handlers that change something first find the contract
 * through `seenContract`, which stops on one whose present car the caller may not see, and hand
 * the change itself to `moveTo`, `replaceCustomer`, `giveBack` or `openSettlement`. The lists are
 * put together from the stored rows at each call, so they follow every change without being kept
 * up themselves.
 */
import type { CarChange, CarReturn, CustomerReplacement, RentedCarState } from '../../../src/qm/api/contracts.ts'
import { LOCKED } from '../../../src/qm/api/deviceCodes.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import { today } from '../../time.ts'
import { depositOf, itemsOf, overdue } from '../money/receivables.ts'
import { giveBack } from '../money/refunds.ts'
import { openSettlement } from '../money/settlements.ts'
import { cars } from '../vehicles/cars.ts'
import { deviceOf } from '../devices/register.ts'
import { liveOf, seenDevices } from '../devices/state.ts'
import { desk } from '../organisation/desk.ts'
import { accidents, repairs, violations } from '../vehicles/records.ts'
import {
  carChanges,
  lastOf,
  namesOf,
  renewalsOf,
  RUNNING,
  seenContract,
  seenContracts,
  seesCar,
  stintsOf,
} from './contracts.ts'
import { moveTo, replaceCustomer } from './dealings.ts'
import { customers, seesCustomer } from './customers.ts'
import { leaseOf } from './leases.ts'

export default desk(({ post }) => {
  // For `ReturnCar`, whose own name is not the right to be checked: the rights in `auth.ts` list
  // `Refundcar` under this controller, but no `ReturnCar`.
  const returning: [string, string] = ['AppContractInfo', 'Refundcar']

  /* ── another car, another customer ── */
  post<CarChange>('/api/AppContractInfo/AddChangecar', call => {
    const contract = seenContract(call, call.body.contractId)
    const car = call.rows(cars).find(each => each.carNumber === call.body.carNumber)
    // This has to come before `car.fleetCompanyId` is read: `seesCar` refuses a missing car as
    // well as one of another company, and narrows the type.
    must(seesCar(call, car), '新车牌号不能为空')
    const { carNumber: oldCarNumber, fullName } = namesOf(call, contract)
    // The plate and name handed over are those of the contract as it stands now, so a form filled
    // in before an earlier change is told to choose again.
    mustTell(call.body, { oldCarNumber, fullName }, '原车辆的合同已变更，请重新选择原车牌号')
    mustTell(call.body, { fleetId: car.fleetCompanyId }, '新车辆的车队已变更，请重新选择新车牌号')
    must(call.body.reason?.trim(), '换车原因不能为空')
    const { isChkCark, changeTime, chkCarTime, deliveryTime, reason, changeImg } = call.body
    // Only these fields of the body are passed on; contract and car come from the rows found
    // above.
    moveTo(call, contract, car.id, { isChkCark, changeTime, chkCarTime, deliveryTime, reason, changeImg })
    return status.ok(contract.id, '换车成功')
  })
  post<{ carNumber: string }>('/api/AppContractInfo/List', call => {
    const { carNumber } = call.body
    const plate = (id: number) => call.find(cars, id)?.carNumber ?? ''
    // Visibility goes by the contract's present car, so a change is listed for those who see that
    // car, even if the old one belonged elsewhere.
    const seen = new Map(seenContracts(call).map(contract => [contract.id, contract]))
    const rows = call.rows(carChanges).flatMap(({ oldCarId, carId, ...change }) => {
      const contract = seen.get(change.contractId)
      const [oldCarNumber, newCarNumber] = [plate(oldCarId), plate(carId)]
      // A plate finds a change from either side, as the car given up or the one taken; an empty
      // filter keeps them all.
      if (!contract || (carNumber && ![oldCarNumber, newCarNumber].includes(carNumber))) return []
      const fleetId = call.find(cars, carId)?.fleetCompanyId ?? 0
      const { fullName } = namesOf(call, contract)
      return [{ ...change, contractNo: contract.contractNo, fullName, oldCarNumber, carNumber: newCarNumber, fleetId }]
    })
    // Newest change first; at equal times the higher id, thus the later row, leads.
    return status.ok(call.page(rows.sort((a, b) => b.changeTime.localeCompare(a.changeTime) || b.id - a.id)))
  })
  post<CustomerReplacement>('/api/AppContractInfo/ReplaceSjContract', call => {
    const contract = seenContract(call, call.body.contractId)
    const customer = call.find(customers, call.body.leaseDriverId)
    must(seesCustomer(call, customer), '新司机不能为空')
    const { contractNo } = contract
    mustTell(call.body, { contractNo, oldFullName: namesOf(call, contract).fullName }, '合同已变更，请重新选择合同')
    mustTell(call.body, { fullName: customer.fullName }, '新司机信息已变更，请重新选择')
    replaceCustomer(call, contract, customer.id)
    return status.ok(contract.id, '换司机成功')
  })

  // Whoever had a car for a time, and every car of a customer: what has moved on has been given back.
  post<{ driverName: string; carNumber: string }>('/api/AppContractInfo/GetZcRecorder', call => {
    const { driverName, carNumber } = call.body
    // One contract yields a row for each stint, with the names of that stint and not the present
    // ones: after a single car change there are two. A plate takes precedence, and `driverName` is
    // looked at only when no plate was sent.
    const stints = seenContracts(call)
      .flatMap(contract => stintsOf(call, contract))
      .map(stint => ({ ...stint, names: namesOf(call, stint) }))
      .filter(({ names }) => (carNumber ? names.carNumber === carNumber : !driverName || names.fullName === driverName))
      .sort((a, b) => b.from.localeCompare(a.from))
    return status.ok(
      call.page(stints).map(({ contract, names, from, until, isLast }) => {
        // Only the last stint can still show something owed; earlier ones get `null` and an empty
        // date, and count as completed (2) whatever the contract's own status.
        const next = isLast ? itemsOf(call, [contract]).find(item => item.dsAmount > 0 && item.type > 0) : undefined
        return {
          carNumber: names.carNumber,
          fullName: names.fullName,
          signStatus: isLast ? contract.signStatus : 2,
          type: contract.contractType,
          dsAmount: next?.dsAmount ?? null,
          ysPayTime: next?.ysPayTime ?? '',
          startTime: from,
          endTime: until,
        }
      }),
    )
  })

  /* ── giving back ── */
  const otherCar = '车辆与合同不符，请重新选择车辆'
  type Rented = { contractId: number; carId: number; carNumber: string; driverId: number }
  post<Rented>('/api/AppContractInfo/GetRefundcarInfo', call => {
    const contract = seenContract(call, call.body.contractId)
    const { carNumber, leaseDriverId: driverId } = namesOf(call, contract)
    mustTell(call.body, { carId: contract.carId, carNumber, driverId }, otherCar)
    // Matches by car alone, so open records from before this contract count too.
    const ofCar = ({ carId }: { carId: number }) => carId === contract.carId
    // Contracts that this one was renewed from are included, so old debts still show. An item due
    // today already counts as late.
    const isLate = itemsOf(call, renewalsOf(call, contract)).some(
      item => item.dsAmount > 0 && item.ysPayTime <= today(),
    )
    // The flags point in opposite directions: `rentStatus` is 0 while the contract runs and
    // `payrentStatus` is 0 when rent is late, but the next three are 1 when a matching record
    // exists.
    const state: RentedCarState = {
      rentStatus: contract.signStatus === RUNNING ? 0 : 1,
      payrentStatus: isLate ? 0 : 1,
      cxStatus: Number(call.rows(accidents).some(row => ofCar(row) && row.caseStatus < 4)),
      wxStatus: Number(call.rows(repairs).some(row => ofCar(row) && row.status === '1')),
      wzStatus: Number(call.rows(violations).some(row => ofCar(row) && row.isCL === '0')),
      ssYjAmount: depositOf(call, contract),
    }
    return status.ok(state)
  })
  post<CarReturn>('/api/AppContractInfo/Refundcar', call => {
    const contract = seenContract(call, call.body.contractId)
    mustTell(call.body, { carId: contract.carId, carNumber: namesOf(call, contract).carNumber }, otherCar)
    giveBack(call, contract, call.body)
    return status.ok(1, '退车成功')
  })
  post<{ contracId: number; exitCarTime: string; isSf: number }>(
    '/api/AppContractInfo/ReturnCar',
    call => {
      const { contracId, exitCarTime, isSf } = call.body
      // `Number` lets `isSf` arrive as 1 or '1'; any other number means no.
      openSettlement(call, seenContract(call, contracId), exitCarTime, Number(isSf) === 1)
      return status.ok(1, '退车申请已提交')
    },
    returning,
  )

  // Who is late, and what stays locked after it was paid for or given back: only this list says so, and lets it drive again.
  post<{ carNumber: string }>('/api/AppContractInfo/GetListYq', call => {
    // A debt may stand on a contract that has since been renewed, so the car and its return are
    // read from the last contract in the chain.
    const late = overdue(call).flatMap(({ contract, days: beoverdueDay, phone: driverPhone, driverName, dsAmount }) => {
      const { carId, returnTime } = lastOf(call, contract)
      // They owe, but have the vehicle no more: whoever drives it next must not be stopped.
      return returnTime ? [] : [{ carId, driverName, driverPhone, dsAmount, beoverdueDay }]
    })
    const isLate = new Set(late.map(({ carId }) => carId))
    // Cars already in `late` are left out here, or they would be listed a second time with nothing
    // owed.
    const locked = seenDevices(call)
      .filter(device => device.carId && !isLate.has(device.carId) && liveOf(call, device).lookStatus === LOCKED)
      .map(({ carId }) => {
        const lease = leaseOf(call, carId)
        // After a return the driver stays blank, so the car is listed without naming its former
        // customer.
        const driver = lease?.isReturned ? undefined : call.find(customers, lease?.driverId)
        const [driverName, driverPhone] = [driver?.fullName ?? '', driver?.phone ?? '']
        return { carId, driverName, driverPhone, dsAmount: 0, beoverdueDay: 0 }
      })
    const rows = [...late, ...locked].flatMap(({ carId, ...row }) => {
      const [device, carNumber] = [deviceOf(call, carId), call.find(cars, carId)?.carNumber ?? '']
      // Cars without a device are dropped. The plate may be given in part, and an empty one
      // matches every car.
      if (!device || !carNumber.includes((call.body.carNumber ?? '').trim())) return []
      return [{ carNumber, ...row, lookStatus: liveOf(call, device).lookStatus, deviceNum: device.imei }]
    })
    return paged(
      call,
      rows.sort((a, b) => b.beoverdueDay - a.beoverdueDay),
    )
  })
})
