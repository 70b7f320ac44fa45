import type { Delivery, Inspection, InspectionRecord } from '../../../src/qm/api/handover.ts'
import { status } from '../../replies.ts'
import { collection, type Collection, type World } from '../../world.ts'
import { contracts, namesOf, PREPARED, RUNNING, seenContract, seenContracts, type Contract } from './contracts.ts'
import { isMoney, must, office } from './office.ts'
import { told } from './story.ts'

/** Cars handed over; plate and contract number are the contract's. */
export const deliveries: Collection<Omit<Delivery, 'carNumber'>> = collection(
  'contractId',
  world => told(world).deliveries,
)
export const inspections: Collection<Omit<InspectionRecord, 'carNumber' | 'contractNo'>> = collection(
  'id',
  world => told(world).inspections,
)

export function deliver(world: World, contract: Contract, sent: Delivery): void {
  must(contract.signStatus === RUNNING, '该合同不在执行中，不能交车')
  must(!contract.isDelivery, '该合同已交车，不能重复交车')
  must(sent.deliveryTime, '交车时间不能为空')
  must(sent.master, '负责人不能为空')
  const { carNumber: _, ...kept } = sent
  world.rows(deliveries).unshift({ ...kept, contractId: contract.id })
  contract.isDelivery = true
}

/** Keeps an inspection; a settlement has one, which is replaced. */
export function inspect(world: World, sent: Inspection, contract: Contract): void {
  must(sent.approved, '审批人不能为空')
  must(sent.chkTime, '验车日期不能为空')
  if (sent.accountsId) world.remove(inspections, row => row.accountsId === sent.accountsId)
  const { accountsId, fleetId, cdName, approved, chkTime, returnCarKm, enduranceKm, oilQuantity } = sent
  const { signImg, chkImg, remark, item } = sent
  world.add(inspections, id => ({
    id,
    contractId: contract.id,
    ...{ accountsId, fleetId, cdName: cdName ?? '', approved, chkTime, returnCarKm, enduranceKm, oilQuantity },
    ...{ signImg, chkImg, remark, items: item },
  }))
}

const tell = (world: World, row: Omit<InspectionRecord, 'carNumber' | 'contractNo'>): InspectionRecord => {
  const contract = world.find(contracts, row.contractId)!
  return { ...row, contractNo: contract.contractNo, carNumber: namesOf(world, contract).carNumber }
}
const ofContract = (world: World, { id }: Contract): InspectionRecord[] =>
  world
    .rows(inspections)
    .filter(row => row.contractId === id)
    .map(row => tell(world, row))
/** The settlement's, else the latest. */
export const inspectionOf = (world: World, contract: Contract): InspectionRecord | undefined => {
  const all = ofContract(world, contract)
  return all.find(({ accountsId }) => accountsId) ?? all[0]
}

export default office(({ post }) => {
  post<{ carNumber: string }>('/api/AppContractDelivery/QueryList', call => {
    const { carNumber } = call.body
    const rows = seenContracts(call)
      .filter(contract => contract.signStatus !== PREPARED)
      .filter(contract => !carNumber || namesOf(call, contract).carNumber === carNumber)
      .sort((a, b) => Number(a.isDelivery) - Number(b.isDelivery) || b.createTime.localeCompare(a.createTime))
      .map(({ id, contractNo, isDelivery }) => {
        const { deliveryTime = '', master = '' } = call.find(deliveries, id) ?? {}
        return { contractId: id, contractNo, isDelivery: Number(isDelivery), deliveryTime, master }
      })
    return status.ok({ data: call.page(rows), count: rows.length })
  })
  post<Delivery>('/api/AppContractDelivery/AddDelivery', call => {
    deliver(call, seenContract(call, call.body.contractId), call.body)
    return status.ok(1, '交车成功')
  })
  post<{ contractId: number }>('/api/AppContractDelivery/GetDelivery', call => {
    const contract = seenContract(call, call.body.contractId)
    const delivery = call.find(deliveries, contract.id)
    return status.ok(delivery ? { ...delivery, carNumber: namesOf(call, contract).carNumber } : null)
  })

  post<Inspection>('/api/AppChkCar/AddChkCar', call => {
    const contract = seenContract(call, call.body.contractId)
    must(
      call.body.item.every(({ amount }) => isMoney(amount)),
      '请输入正确的金额',
    )
    inspect(call, { ...call.body, accountsId: 0 }, contract)
    return status.ok(1, '新增成功')
  })
  post<{ contractId: number }>('/api/AppChkCar/GetChkCarInfo', call =>
    status.ok(call.body.contractId ? call.page(ofContract(call, seenContract(call, call.body.contractId))) : []),
  )
  post(
    '/api/AppChkCar/List',
    call => status.ok(call.page(seenContracts(call).flatMap(contract => ofContract(call, contract)))),
    ['AppChkCar', 'GetChkCarInfo'],
  )
})
