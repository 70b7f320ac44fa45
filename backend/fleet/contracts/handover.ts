/*
 * Records cars being handed over to customers and inspected, and answers the calls about both.
 * `deliver` and `inspect` do the storing and take a contract that the caller has already looked
 * up. Each record keeps the `carId` of its moment, and number plates are read from the car when
 * answering. The calls find contracts through `seenContract` and `seenContracts`, which ties the
 * records to what the caller may see.
 */
import type { Delivery, Inspection, InspectionRecord } from '../../../src/qm/api/handover.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import { collection, type World } from '../../world.ts'
import { fleets } from '../organisation/companies.ts'
import { desk } from '../organisation/desk.ts'
import { contracts, PREPARED, RUNNING, seenContract, seenContracts, type Contract } from './contracts.ts'
import { cars } from '../vehicles/cars.ts'
import { isMoney } from './terms.ts'

/** Cars handed over and inspected. The contract may have moved to another since: each keeps the car that it was about. */
type Of<Row> = Omit<Row, 'carNumber' | 'contractNo'> & { carId: number }
/**
 * Keyed by contract, so there is one delivery for each and `find` takes the contract's id.
 */
export const deliveries = collection<Of<Delivery>>('contractId')
export const inspections = collection<Of<InspectionRecord>>('id')

/**
 * Needs a running contract that hasn't been delivered. `isDelivery` is set last and makes a second
 * delivery fail.
 */
export function deliver(world: World, contract: Contract, sent: Delivery): void {
  must(contract.signStatus === RUNNING, '该合同不在执行中，不能交车')
  must(!contract.isDelivery, '该合同已交车，不能重复交车')
  must(sent.deliveryTime, '交车时间不能为空')
  must(sent.master, '负责人不能为空')
  // The sent plate is not stored; it would go stale if the car got another one.
  const { carNumber: _, ...kept } = sent
  world.rows(deliveries).unshift({ ...kept, contractId: contract.id, carId: contract.carId })
  contract.isDelivery = true
}

/** Keeps an inspection; a settlement has one, which is replaced. */
export function inspect(world: World, sent: Inspection, contract: Contract): void {
  must(sent.approved, '审批人不能为空')
  must(sent.chkTime, '验车日期不能为空')
  // An `accountsId` of 0 means no settlement. Such inspections pile up, while one with a
  // settlement takes the place of its predecessor.
  if (sent.accountsId) world.remove(inspections, row => row.accountsId === sent.accountsId)
  // The fields are named one by one, so nothing else in the body gets into the row. `item` is
  // stored as `items`.
  const { accountsId, fleetId, cdName, approved, chkTime, returnCarKm, enduranceKm, oilQuantity } = sent
  const { signImg, chkImg, remark, item } = sent
  world.add(inspections, id => ({
    id,
    contractId: contract.id,
    carId: contract.carId,
    ...{ accountsId, fleetId, cdName: cdName ?? '', approved, chkTime, returnCarKm, enduranceKm, oilQuantity },
    ...{ signImg, chkImg, remark, items: item },
  }))
}

const plateOf = (world: World, carId: number) => world.find(cars, carId)?.carNumber ?? ''
/**
 * Swaps the internal `carId` for a plate and adds the contract's number. The contract has to exist
 * still.
 */
const tell = (world: World, { carId, ...row }: Of<InspectionRecord>): InspectionRecord => {
  const { contractNo } = world.find(contracts, row.contractId)!
  return { ...row, contractNo, carNumber: plateOf(world, carId) }
}
const ofContract = (world: World, { id }: Contract): InspectionRecord[] =>
  world
    .rows(inspections)
    .filter(row => row.contractId === id)
    .map(row => tell(world, row))
/** The settlement's, else the latest. */
export const inspectionOf = (world: World, contract: Contract): InspectionRecord | undefined => {
  const all = ofContract(world, contract)
  // `all[0]` is the latest as long as the rows stand newest first.
  return all.find(({ accountsId }) => accountsId) ?? all[0]
}

export default desk(({ post }) => {
  post<{ carNumber: string }>('/api/AppContractDelivery/QueryList', call => {
    const { carNumber } = call.body
    const rows = seenContracts(call)
      .filter(contract => contract.signStatus !== PREPARED)
      .sort((a, b) => Number(a.isDelivery) - Number(b.isDelivery) || b.createTime.localeCompare(a.createTime))
      .flatMap(({ id, contractNo, isDelivery, carId: itsCar }) => {
        // A delivery's own car goes before the contract's. If the contract was delivered with car
        // 5 and has since moved to car 9, it is found by the plate of car 5; undelivered, by its
        // present car.
        const { deliveryTime = '', master = '', carId = itsCar } = call.find(deliveries, id) ?? {}
        if (carNumber && plateOf(call, carId) !== carNumber) return []
        return [{ contractId: id, contractNo, isDelivery: Number(isDelivery), deliveryTime, master }]
      })
    return paged(call, rows)
  })
  post<Delivery>('/api/AppContractDelivery/AddDelivery', call => {
    const contract = seenContract(call, call.body.contractId)
    // Compared with the car the contract has now, which may have changed since the form was
    // opened.
    mustTell(call.body, { carNumber: plateOf(call, contract.carId) }, '车辆与合同不符，请重新选择车辆')
    deliver(call, contract, call.body)
    return status.ok(1, '交车成功')
  })
  post<{ contractId: number }>('/api/AppContractDelivery/GetDelivery', call => {
    const contract = seenContract(call, call.body.contractId)
    const delivery = call.find(deliveries, contract.id)
    // No delivery yet is an ordinary answer, not a refusal.
    if (!delivery) return status.ok(null)
    const { carId, ...kept } = delivery
    return status.ok({ ...kept, carNumber: plateOf(call, carId) })
  })

  post<Inspection>('/api/AppChkCar/AddChkCar', call => {
    const contract = seenContract(call, call.body.contractId)
    const fleet = call.find(fleets, call.body.fleetId)
    must(fleet && call.sees({ companyId: fleet.parent_id }), '车队不能为空')
    mustTell(call.body, { contractNo: contract.contractNo }, '合同已变更，请重新选择合同')
    mustTell(call.body, { cdName: fleet.name }, '车队信息已变更，请重新选择车队')
    must(
      call.body.item.every(({ amount }) => isMoney(amount)),
      '请输入正确的金额',
    )
    // The 0 overrides whatever was sent, so this call can't replace the inspection that belongs to
    // a settlement.
    inspect(call, { ...call.body, accountsId: 0 }, contract)
    return status.ok(1, '新增成功')
  })
  // Without a contract the answer is an empty list, and `seenContract` isn't asked.
  post<{ contractId: number }>('/api/AppChkCar/GetChkCarInfo', call =>
    status.ok(call.body.contractId ? call.page(ofContract(call, seenContract(call, call.body.contractId))) : []),
  )
  post(
    '/api/AppChkCar/List',
    call => status.ok(call.page(seenContracts(call).flatMap(contract => ofContract(call, contract)))),
    ['AppChkCar', 'GetChkCarInfo'],
  )
})
