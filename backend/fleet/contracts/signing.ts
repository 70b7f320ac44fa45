/*
 * Handles the desk's work on contracts: signing, editing, previewing, renewing, listing and
 * deleting them. What a form sends goes through countedItems, and for signing and editing through
 * termsOf too, which compare it with the stored car, customer and counted instalments before sign,
 * start or renew changes anything. Existing contracts are reached through seenContract and
 * seenContracts, which tie each request to what the caller may see. The payment plan is computed
 * by planOf while a contract is prepared, and read from the receivables afterwards.
 */
import type {
  ContractChoiceQuery,
  ContractQuery,
  ContractRecord,
  ContractToSign,
  PayItem,
  Renewal,
  SplitRow,
} from '../../../src/qm/api/contracts.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import type { World } from '../../world.ts'
import { desk, type Eye } from '../organisation/desk.ts'
import { itemsOf, receivables } from '../money/receivables.ts'
import { cars } from '../vehicles/cars.ts'
import {
  contractAmount,
  contracts,
  namesOf,
  PREPARED,
  RUNNING,
  seenContract,
  seenContracts,
  seesCar,
  type Contract,
} from './contracts.ts'
import { deleteContract, itemsFor, renew, sign, start } from './dealings.ts'
import { customers, seesCustomer } from './customers.ts'
import { deliveries, inspections } from './handover.ts'
import { planOf } from './terms.ts'

/**
 * Creation times are compared as text; the higher id goes first when two are equal.
 */
const newestFirst = (a: Contract, b: Contract) => b.createTime.localeCompare(a.createTime) || b.id - a.id
/**
 * Cuts a time down to its day: "2024-05-07T09:30:00" becomes "2024-05-07". A missing value becomes
 * an empty text.
 */
const day = (text: string | undefined) => (text ?? '').slice(0, 10)

function tell(world: World, contract: Contract): ContractRecord {
  // Takes out the fields that the answer must not carry; whatever else a contract holds is sent,
  // so a new internal field has to be named here as well.
  const { carId: _, customerId: __, createTime: ___, renewedFrom: ____, ...own } = contract
  const { phone: _phone, ...names } = namesOf(world, contract)
  return { ...own, ...names }
}

/** Pay items as the forms send them: with their instalments counted, and the split of the one that has one a second time. */
function countedItems(terms: Parameters<typeof itemsFor>[0], sent: { payItem?: PayItem[]; stages?: SplitRow[] }) {
  const items = itemsFor(terms, sent.payItem)
  // Items are matched with the sent ones by position, which relies on itemsFor keeping their
  // number and order.
  for (const [at, { stage }] of items.entries())
    mustTell(sent.payItem![at]!, { stage }, '期数与合同起止日期不符，请核对后再提交')
  // Writes a split as text, such as "2600元2期,2300元10期", so that two lists can be compared at once.
  // Order matters, and a missing list equals an empty one.
  const rows = (split: SplitRow[] = []) => split.map(({ amount, stage }) => `${amount}元${stage}期`).join()
  must(rows(items.flatMap(({ splitList }) => splitList)) === rows(sent.stages), '分期明细与收款项不符，请核对后再提交')
  return items
}

/** What both forms send, as a contract keeps it. */
function termsOf(call: Eye, sent: ContractToSign, kept?: Contract) {
  // An edited contract keeps its car: it is found by the stored carId, and the plate sent is only
  // checked against it further down. A new contract finds its car by the plate.
  const car = kept ? call.find(cars, kept.carId) : call.rows(cars).find(each => each.carNumber === sent.carNumber)
  const customer = call.find(customers, sent.leaseDriverId)
  const contractNo = (sent.contractNo ?? '').trim()
  must(contractNo, '合同号不能为空')
  // The contract being edited is left out by identity, so it may keep its own number. For a new
  // one kept is undefined and no contract is left out.
  must(!call.rows(contracts).some(each => each.contractNo === contractNo && each !== kept), '合同号已存在')
  must(kept || sent.type > 0, '租车类型不能为空')
  // These two checks must precede the lines that read car and customer, since either lookup may
  // have found nothing.
  must(seesCar(call, car), '车牌号不能为空')
  must(seesCustomer(call, customer), '客户不能为空')
  mustTell(sent, { carNumber: car.carNumber }, '车牌号与合同不符，请刷新后重试')
  const { fullName, driverType } = customer
  mustTell(sent, { fullName, driverType }, '客户信息已变更，请重新选择客户')
  const dates = {
    contractType: kept?.contractType ?? Number(sent.type),
    startTime: day(sent.startTime),
    endTime: day(sent.endTime),
    paymentTime: sent.paymentTime,
  }
  // Picked by name, so that other fields of the body do not end up in the stored contract.
  const { business, salesCompany, originalCz, isYQSC, remark, remarkImg } = sent
  return {
    ...dates,
    contractNo,
    carId: car.id,
    customerId: customer.id,
    salesTime: day(sent.salesTime),
    isDelivery: kept?.isDelivery ?? sent.isDelivery,
    item: countedItems(dates, sent),
    ...{ business, salesCompany, originalCz, isYQSC, remark, remarkImg },
  }
}

export default desk(({ get, post }) => {
  const looking: [string, string] = ['AppContractInfo', 'GetContractDetail']

  /* ── signing ── */
  post<ContractToSign>('/api/AppContractInfo/Add', call => {
    const { id } = call.body
    // A body without an id signs a new contract; with one it edits a prepared contract.
    if (!id) return status.ok(sign(call, termsOf(call, call.body)).id, '签约成功')
    const kept = seenContract(call, id)
    must(kept.signStatus === PREPARED, '合同已执行，不能修改')
    // Built completely before anything is assigned, so a refused form leaves the stored contract
    // as it was.
    const terms = termsOf(call, call.body, kept)
    // Object.assign returns kept itself, so start works on the stored row with its new terms.
    start(call, Object.assign(kept, terms))
    return status.ok(kept.id, '修改成功')
  })
  post<ContractToSign>('/api/AppContractInfo/GetPreviewPayment', ({ body }) => {
    const { type, startTime, endTime, paymentTime } = body
    const dates = { contractType: Number(type), startTime: day(startTime), endTime: day(endTime), paymentTime }
    // Nothing is stored. The instalments pass the same count checks as on signing, so a form that
    // fails them there fails here too.
    return status.ok(planOf({ ...dates, item: countedItems(dates, body) }))
  })
  post<Renewal>('/api/AppContractInfo/Renewal', call => {
    const { contractId, paymentDay, business, remark } = call.body
    const old = seenContract(call, contractId)
    const { carNumber, fullName } = namesOf(call, old)
    const { contractType, endTime: contractEndTime } = old
    // The form repeats what it showed of the old contract, and the renewal goes on only if that
    // still holds.
    mustTell(call.body, { carNumber, fullName, contractType, contractEndTime }, '原合同已变更，请重新选择车辆')
    const terms = {
      contractType,
      startTime: day(call.body.startTime),
      endTime: day(call.body.endTime),
      paymentTime: paymentDay,
    }
    // A renewal may hold any item, whatever the old contract's type.
    const item = countedItems({ ...terms, contractType: 0 }, call.body)
    // The type 0 above serves the counting alone; the terms spread here still carry the old
    // contract's type.
    return status.ok(renew(call, old, { ...terms, item, business, remark }).id, '续约成功')
  })

  /* ── reading ── */
  post<ContractQuery>('/api/AppContractInfo/QueryList', call => {
    const { carNumber = '', signStatus, fullName = '' } = call.body
    // Only null and undefined mean any status, since 0 is a value to filter by. Names are looked
    // up before paging because the plate and name filters need them.
    const rows = seenContracts(call)
      .sort(newestFirst)
      .filter(contract => signStatus === null || signStatus === undefined || contract.signStatus === Number(signStatus))
      .map(contract => ({ contract, names: namesOf(call, contract) }))
      .filter(({ names }) => names.carNumber.includes(carNumber.trim()) && names.fullName.includes(fullName.trim()))
    return status.ok(
      call.page(rows).map(({ contract, names: { carNumber: plate, fullName: name, phone, leaseDriverId } }) => ({
        id: contract.id,
        leaseDriverId,
        carNumber: plate,
        signStatus: contract.signStatus,
        phone,
        fullName: name,
        type: contract.contractType,
        contractAmount: contractAmount(contract),
        createTime: contract.createTime,
      })),
    )
  })
  post<ContractChoiceQuery>('/api/AppContractInfo/QueryListCom', call => {
    const { carNumber = '', fullName = '', driverId, param = '', signStatus } = call.body
    // A missing or zero driverId does not filter. The param is sought in plate and contract number
    // joined by a space, without regard to case, so either of them may match.
    const rows = seenContracts(call)
      .sort(newestFirst)
      .filter(contract => signStatus === null || signStatus === undefined || contract.signStatus === Number(signStatus))
      .map(({ id, contractNo, signStatus: state, ...contract }) => {
        const { phone: _phone, driverType: _type, ...names } = namesOf(call, contract)
        return { id, contractNo, signStatus: state, ...names }
      })
      .filter(
        row =>
          row.carNumber.includes(carNumber) &&
          row.fullName.includes(fullName) &&
          (!Number(driverId) || row.leaseDriverId === Number(driverId)) &&
          `${row.carNumber} ${row.contractNo}`.toLowerCase().includes(param.trim().toLowerCase()),
      )
    return status.ok(call.page(rows))
  })
  get('/api/AppContractInfo/GetContractDetail', call => status.ok(tell(call, seenContract(call, call.query.id))))
  // The saved plan is what is owed: the very same rows.
  post<{ contractId: number }>(
    '/api/AppContractInfo/RepaymentList',
    call => {
      const contract = seenContract(call, call.body.contractId)
      // Before execution the rows are computed from the terms.
      if (contract.signStatus === PREPARED) return status.ok({ data: call.page(planOf(contract)) })
      // The pay method is taken from the receivables by id. Rows whose method is 0, such as single
      // extra charges, are no part of the plan and are filtered out below.
      const methods = new Map(call.rows(receivables).map(({ id, payMethod }) => [id, payMethod]))
      const plan = itemsOf(call, [contract])
        .filter(({ id }) => methods.get(id))
        .sort((a, b) => a.ysPayTime.localeCompare(b.ysPayTime) || a.id - b.id)
        .map(({ id, type, amount, stage, ysPayTime }) => ({
          type,
          payMethod: methods.get(id)!,
          amount,
          stage,
          ysPayTime,
        }))
      return paged(call, plan)
    },
    looking,
  )

  /* ── changing ── */
  post<ContractRecord>('/api/AppContractInfo/ContractImgEdit', call => {
    const contract = seenContract(call, call.body.id)
    const { business, salesCompany, salesTime, originalCz, remark, remarkImg } = call.body
    // Touches descriptive fields only, never terms or pay items, and so needs no check of the
    // status. The form has to send each of these fields, because one left out is overwritten too.
    Object.assign(contract, { business, salesCompany, salesTime: day(salesTime), originalCz, remark, remarkImg })
    return status.ok(contract.id, '修改成功')
  })
  post<{ id: number }>('/api/AppContractInfo/DelContract', call => {
    const contract = seenContract(call, call.body.id)
    must([PREPARED, RUNNING].includes(contract.signStatus), '该合同已退车，不能删除')
    // Handover records are removed separately here, matched by the id of the contract object still
    // in hand.
    deleteContract(call, contract)
    call.remove(deliveries, row => row.contractId === contract.id)
    call.remove(inspections, row => row.contractId === contract.id)
    return status.ok(1, '删除成功')
  })
})
