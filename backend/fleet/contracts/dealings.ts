/*
 * Carries a contract through its life: terms are checked, it is signed, renewed, moved to another
 * car or customer, and deleted. `sign` stores a contract as PREPARED and hands it to `start`,
 * which makes it RUNNING and issues its receivables; `renew` closes the old contract and goes the
 * same way. The rule behind all of it is that one car has at most one contract holding it, which
 * `mustBeFree` guards.
 */
import type { PayItem } from '../../../src/qm/api/contracts.ts'
import { must } from '../../replies.ts'
import { isDay, now } from '../../time.ts'
import type { World } from '../../world.ts'
import { dropReceivables, issue } from '../money/receivables.ts'
import {
  carChanges,
  COMPLETED,
  contracts,
  holdsCar,
  PREPARED,
  RENT,
  replacements,
  RUNNING,
  type Contract,
  type MovedCar,
} from './contracts.ts'
import { isMoney, planOf } from './terms.ts'

/** What can be done with a contract. */

const [FULL_PRICE, PURCHASE, MONTHLY] = [7, 4, 2]

type Terms = Pick<Contract, 'contractType' | 'startTime' | 'endTime' | 'paymentTime'>

/** Pay items as they may stand in a contract; a wrong instalment is real money. */
export function itemsFor(terms: Terms, sent: PayItem[] | undefined): PayItem[] {
  // The dates and the payment day come before the items because `planOf` works out the number of
  // instalments from them.
  must(isDay(terms.startTime), '开始日期不能为空')
  must(isDay(terms.endTime), '结束日期不能为空')
  must(terms.endTime >= terms.startTime, '结束日期需要大于等于开始日期')
  must(Number.isInteger(terms.paymentTime) && terms.paymentTime > 0 && terms.paymentTime < 32, '缴款日只能为1~31的数字')
  must(sent?.length, '最少添加一条收款项')
  must(new Set(sent.map(({ type }) => type)).size === sent.length, '收款项不可重复添加')
  return sent.map((each, index) => {
    const { type, typeName, payMethod, amount, firstPayTime } = each
    must(terms.contractType !== PURCHASE || type === FULL_PRICE, '合同类型为一次性购车时，收款项只能添加全款')
    must(payMethod >= 1 && payMethod <= 10, '付款方式不能为空')
    must(isMoney(amount), '请输入正确的金额')
    // Splitting is for rent paid monthly. On any other item a sent split is dropped without a
    // refusal.
    const splitList = type === RENT && payMethod === MONTHLY ? (each.splitList ?? []) : []
    must(
      splitList.every(row => isMoney(row.amount)),
      '请输入正确的金额',
    )
    // Ids are given anew from 1 in the order sent. The split is left empty here, as this item
    // serves to count the instalments.
    const whole = { id: index + 1, type, typeName, payMethod, amount, firstPayTime: firstPayTime ?? '', splitList: [] }
    // The count is worked out here; a `stage` sent with the item is ignored.
    const stage = planOf({ ...terms, item: [whole] }).length
    // A part that isn't a positive whole number turns the sum into NaN, which equals nothing. For
    // 12 instalments 6 + 6 passes, while 13 and -1 is refused although it also adds up to 12.
    const adds = splitList.reduce(
      (count, row) => count + (row.stage > 0 && Number.isInteger(row.stage) ? row.stage : NaN),
      0,
    )
    must(!splitList.length || adds === stage, '分期数之和必须等于总分期数')
    return { ...whole, stage, splitList: splitList.map(row => ({ amount: row.amount, stage: row.stage })) }
  })
}

/**
 * Counts the contract's own hold as well, so it has to be asked before a contract takes the car.
 */
export function mustBeFree(world: World, carId: number): void {
  must(
    !world.rows(contracts).some(contract => contract.carId === carId && holdsCar(contract)),
    '该车辆已有执行中的合同',
  )
}

/** From now on the contract holds: its instalments are owed. */
export function start(world: World, contract: Contract): Contract {
  // `sign` has asked already, but a prepared contract may be started later, when the car could be
  // taken. For a fresh one this passes because PREPARED doesn't hold a car.
  mustBeFree(world, contract.carId)
  contract.signStatus = RUNNING
  issue(world, contract)
  return contract
}

export function sign(
  world: World,
  terms: Omit<Contract, 'id' | 'signStatus' | 'createTime'>,
  at = now(),
  id?: number,
): Contract {
  // Asked before the row is added, so a refusal leaves no prepared contract behind.
  mustBeFree(world, terms.carId)
  return start(
    world,
    world.add(contracts, next => ({ ...terms, id: id ?? next, signStatus: PREPARED, createTime: at })),
  )
}

/** The old contract ends with the new one's signature, so the car never has two. */
export function renew(
  world: World,
  old: Contract,
  terms: Terms & Partial<Contract>,
  at = now(),
  id?: number,
): Contract {
  must(old.signStatus === RUNNING, '只有执行中的合同才能续约')
  // The new contract may begin on the very day the old one ends; the time of day in `endTime` is
  // cut off for that.
  must(terms.startTime >= old.endTime.slice(0, 10), '开始日期不能早于原合同的结束日期')
  // Has to come before `sign`, which would otherwise find the car still held by the old contract.
  old.signStatus = COMPLETED
  // What belongs to the old contract's return is not carried over.
  const { returnTime: _, released: __, waived: ___, ...kept } = old
  // Counts renewals at the end of the number: ZL7 becomes ZL7-1, and ZL7-9 becomes ZL7-10.
  const contractNo = `${old.contractNo.replace(/-\d+$/, '')}-${Number(/-(\d+)$/.exec(old.contractNo)?.[1] ?? 0) + 1}`
  // Later entries win: `terms` may change anything kept, but not the new number or the link to the
  // old contract.
  return sign(world, { ...kept, remark: '', remarkImg: '', ...terms, contractNo, renewedFrom: old.id }, at, id)
}

export function moveTo(
  world: World,
  contract: Contract,
  carId: number,
  change: Omit<MovedCar, 'id' | 'contractId' | 'oldCarId' | 'carId' | 'createTime'>,
  at = now(),
): void {
  must(contract.signStatus === RUNNING, '只有执行中的合同才能换车')
  must(carId !== contract.carId, '新车牌号不能与原车牌号相同')
  mustBeFree(world, carId)
  // The change is recorded first, since `contract.carId` is still the old car here.
  world.add(carChanges, id => ({
    ...change,
    id,
    contractId: contract.id,
    oldCarId: contract.carId,
    carId,
    createTime: at,
  }))
  contract.carId = carId
}

export function replaceCustomer(world: World, contract: Contract, customerId: number, at = now()): void {
  must(contract.signStatus === RUNNING, '只有执行中的合同才能换司机')
  must(customerId !== contract.customerId, '新司机不能与旧司机相同')
  // Notes the outgoing customer before the contract forgets them; the new one stands in the
  // contract itself.
  world.add(replacements, id => ({ id, contractId: contract.id, oldCustomerId: contract.customerId, createTime: at }))
  contract.customerId = customerId
}

export function deleteContract(world: World, contract: Contract): void {
  dropReceivables(world, contract.id)
  const old = world.find(contracts, contract.renewedFrom)
  // Takes back what `renew` did: with the renewal gone, the contract before it runs again.
  if (old) old.signStatus = RUNNING
  world.remove(contracts, each => each === contract)
  world.remove(carChanges, each => each.contractId === contract.id)
  world.remove(replacements, each => each.contractId === contract.id)
}
