/*
 * Answers the requests of the settlement pages: the list, the five steps, reading back what was
 * entered, going back and deleting. A request first passes through one of two lookups, which find
 * the settlement and hold it against the contract named beside it; the stricter one compares the
 * contract number too. The rules of the steps and all changes are left to the functions of the
 * settlement module. What the list and the single record show is derived from the times of the
 * finished steps, so no separate status is kept in step with them.
 */
import type { Inspection } from '../../../src/qm/api/handover.ts'
import type {
  AccidentStep,
  FinanceStep,
  SettlementRecord,
  StepKey,
  TailMoneyStep,
  ViolationStep,
} from '../../../src/qm/api/settlements.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import type { World } from '../../world.ts'
import { namesOf, seenContract, seenContracts } from '../contracts/contracts.ts'
import { inspectionOf } from '../contracts/handover.ts'
import { desk, type Eye } from '../organisation/desk.ts'
import { cars } from '../vehicles/cars.ts'
import {
  addAccidents,
  addFinance,
  addTailMoney,
  addViolations,
  billItems,
  chkCar,
  contractOf,
  goBack,
  resultOf,
  settlements,
  STEPS,
  withdraw,
  type Settlement,
} from './settlements.ts'

function tell(world: World, settlement: Settlement): SettlementRecord {
  const { id, contractId, exitCarTime, done } = settlement
  const contract = contractOf(world, settlement)
  const { carNumber, fullName } = namesOf(world, contract)
  // The times are told apart by position alone, so the steps must have been added in exactly this
  // order.
  const [chkcarTime = '', accidentTime = '', violationTime = '', finaceTime = '', finishTime = ''] = done
  // With two steps done, steps 0 and 1 show 2 and the later ones 0.
  const step = (number: number) => (done.length > number ? 2 : 0)
  return {
    id,
    contractId,
    contractNo: contract.contractNo,
    fleetId: world.find(cars, contract.carId)?.fleetCompanyId ?? 0,
    carNumber,
    driverName: fullName,
    status: done.length === STEPS ? 2 : 0,
    exitCarTime,
    chkcarStatus: step(0),
    accidentStatus: step(1),
    violationStatus: step(2),
    finaceStatus: step(3),
    balancePayStatus: step(4),
    chkcarTime,
    accidentTime,
    violationTime,
    finaceTime,
    finishTime,
  }
}

export default desk(({ get, post }) => {
  // Shared by the routes that only read a settlement; it has the same form, page and action, that
  // the check of rights takes further down.
  const looking: [string, string] = ['APPContractAccounts', 'List']
  // Both ids must belong together, so an id from one contract cannot open the settlement of
  // another. They may come as text from a query, hence the conversion.
  const found = (call: Eye, { accountsId, contractId }: { accountsId?: unknown; contractId?: unknown }) => {
    const settlement = call.find(settlements, accountsId)
    must(settlement && settlement.contractId === Number(contractId), '该结算单不存在或已被删除')
    // Called for its check of what this caller may see; the contract itself is not needed here.
    seenContract(call, settlement.contractId)
    return settlement
  }

  /** the settlement that a step is filled in for */
  const filled = (call: Eye & { body: StepKey & { contractNo: string } }) => {
    const settlement = found(call, call.body)
    // Guards against a form that was opened for one contract and sent for another.
    mustTell(call.body, { contractNo: contractOf(call, settlement).contractNo }, '合同号与结算单不符，请重新进入')
    return settlement
  }

  post<{ carNumber: string }>('/api/APPContractAccounts/List', call => {
    // Settlements carry no branch of their own, so their contracts decide which ones are seen.
    const seen = new Set(seenContracts(call).map(({ id }) => id))
    // Open settlements (0) come before finished ones (2), and within each group the latest return
    // is first. Paging comes after that, or a page would be sorted only within itself.
    const all = call
      .rows(settlements)
      .filter(({ contractId }) => seen.has(contractId))
      .map(settlement => tell(call, settlement))
      .filter(({ carNumber }) => carNumber.includes(call.body.carNumber ?? ''))
      .sort((a, b) => a.status - b.status || b.exitCarTime.localeCompare(a.exitCarTime))
    return paged(call, all)
  })
  post<StepKey>('/api/APPContractAccounts/GetById', call => status.ok(tell(call, found(call, call.body))), looking)

  post<{ contractId: number; contractNo: string; step: number }>('/api/APPContractAccounts/GoBack', call => {
    const { contractId, contractNo, step } = call.body
    // This request names no settlement, so it is looked up by the contract. If there is none, the
    // id 0 goes on and the lookup refuses it.
    const accountsId = call.rows(settlements).find(each => each.contractId === Number(contractId))?.id ?? 0
    // The lookup reads the body, so it gets a copy of the call whose body has the id added. The
    // step itself is passed beside it.
    goBack(call, filled({ ...call, body: { accountsId, contractId, contractNo } }), Number(step))
    return status.ok(1, '撤回成功')
  })
  post<StepKey>('/api/APPContractAccounts/DelAccounts', call => {
    withdraw(call, found(call, call.body))
    return status.ok(1, '删除成功')
  })

  /** What was saved in a step. Whoever fills it in reads it too. */
  const saved = (action: string, fill: string, read: (call: Eye & { body: StepKey }) => unknown) =>
    post<StepKey>(
      `/api/APPContractAccounts/${action}`,
      call => {
        // The route is registered as open and the rights are tested here, because either of two
        // will do: reading the step or filling it in.
        must(
          [action, fill].some(name => call.may('APPContractAccounts', name)),
          '无权限访问',
        )
        // A step that was not saved yet is answered with null, not with an error.
        return status.ok(read(call) ?? null)
      },
      'open',
    )
  // Goes by the contract and not by the settlement, so an inspection can still be read when its
  // settlement has been deleted.
  saved('GetChkCarInfo', 'ChkCar', call => inspectionOf(call, seenContract(call, call.body.contractId)))
  saved('GetCarAccident', 'AddCarAccident', call => found(call, call.body).saved.accident)
  saved('GetCarViolation', 'AddCarViolation', call => found(call, call.body).saved.violation)
  saved('GetCarFinance', 'AddContractFinance', call => found(call, call.body).saved.finance)
  saved('GetTailmoneyInfo', 'AddCarTailmoney', call => {
    // The deposit has been counted in the bill: this brings none.
    const { deposit: _, ...tail } = found(call, call.body).saved.tail ?? {}
    // With nothing saved, the line above yields an empty object. A saved step has a contract
    // status, and its absence tells the two apart.
    return 'signStatus' in tail ? tail : undefined
  })

  post<Inspection>('/api/APPContractAccounts/ChkCar', call => {
    const settlement = found(call, call.body)
    // An inspection is held against the fleet of the car, where the other steps are held against
    // the contract number.
    mustTell(call.body, { fleetId: tell(call, settlement).fleetId }, '车队与结算单不符，请重新进入')
    chkCar(call, settlement, call.body)
    return status.ok(1, '提交成功')
  })

  post<AccidentStep>('/api/APPContractAccounts/AddCarAccident', call => {
    addAccidents(filled(call), call.body)
    return status.ok(1, '提交成功')
  })
  post<ViolationStep>('/api/APPContractAccounts/AddCarViolation', call => {
    addViolations(filled(call), call.body)
    return status.ok(1, '提交成功')
  })
  post<StepKey>(
    '/api/APPContractAccounts/GetAllItems',
    call => status.ok(billItems(call, found(call, call.body))),
    looking,
  )
  post<FinanceStep>('/api/APPContractAccounts/AddContractFinance', call => {
    addFinance(call, filled(call), call.body)
    return status.ok(1, '提交成功')
  })
  get(
    '/api/APPContractAccounts/GetByfinanceInfo',
    call => {
      const { accountsId, contractId } = call.query
      const { finance } = found(call, { accountsId, contractId }).saved
      // Without a bill there is no result to derive, so the tail money form gets null.
      if (!finance) return status.ok(null)
      return status.ok(resultOf(finance))
    },
    looking,
  )
  post<TailMoneyStep>('/api/APPContractAccounts/AddCarTailmoney', call => {
    addTailMoney(call, filled(call), call.body)
    return status.ok(1, '提交成功')
  })
})
