/*
 * Settles a contract whose car has come back, in five steps: inspection, accidents, violations,
 * the bill and the tail money. Opening a settlement moves the contract from running to settling
 * and starts an empty list of finished steps, whose length says which step is next. A step checks
 * that it is its turn, checks and keeps what was sent, and then adds its time to that list. The
 * bill is worked out again here from the earlier steps and the deposit, and what was sent must
 * match it. The last step closes the contract with the balance. Going back shortens the list, and
 * a settlement with no finished step can be withdrawn.
 */
import type { CheckItem, Inspection } from '../../../src/qm/api/handover.ts'
import type {
  AccidentStep,
  BillItem,
  FinanceItem,
  FinanceResult,
  FinanceStep,
  TailMoneyStep,
  ViolationStep,
} from '../../../src/qm/api/settlements.ts'
import { sum } from '../../../src/utils/money.ts'
import { must, mustTell } from '../../replies.ts'
import { isDay, now } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { COMPLETED, contracts, RUNNING, SETTLING, TERMINATED, type Contract } from '../contracts/contracts.ts'
import { depositOf } from './receivables.ts'
import { mustBeFree } from '../contracts/dealings.ts'
import { inspect, inspections } from '../contracts/handover.ts'
import { isMoney } from '../contracts/terms.ts'
import { closeWith, reopen } from './refunds.ts'

interface Steps {
  accident: AccidentStep
  violation: ViolationStep
  finance: FinanceStep
  tail: TailMoneyStep
}
/** What was entered in a step stays when the settlement goes back to it. The first step's is an inspection. */
export interface Settlement {
  id: number
  contractId: number
  exitCarTime: string
  /** when each step was done: as many as are done */
  done: string[]
  /**
   * An entry here does not prove that its step is done: after going back it remains while the list
   * of times is shorter. Ask the length of that list instead.
   */
  saved: Partial<Steps>
}
export const settlements = collection<Settlement>('id')

/**
 * The direction of money in items and bills: 1 is paid to the customer, 2 is taken from them.
 */
const [REFUND, COLLECT] = [1, 2]
export const STEPS = 5

/** Takes a car back; what is owed is worked out afterwards, step by step. */
export function openSettlement(world: World, contract: Contract, exitCarTime: string, release: boolean): Settlement {
  // This also keeps a contract to one settlement at a time, because the next lines take it out of
  // the running state.
  must(contract.signStatus === RUNNING, '该合同不在执行中，不能退车')
  must(isDay(exitCarTime), '退车时间不能为空')
  const returnTime = exitCarTime.replace(' ', 'T')
  // Whether the car was let go is kept on the contract, since withdrawing has to know if somebody
  // else could have it by then.
  Object.assign(contract, { signStatus: SETTLING, returnTime, released: release })
  return world.add(settlements, id => ({ id, contractId: contract.id, exitCarTime: returnTime, done: [], saved: {} }))
}

/**
 * The result is taken as present: a contract must stay in the world as long as its settlement
 * does.
 */
export const contractOf = (world: World, { contractId }: Settlement) => world.find(contracts, contractId)!

/**
 * Steps count from 0 here, so a step's number is how many must be done before it. With two done,
 * step 2 passes, step 1 is already done and step 3 is too early.
 */
const mustBeNext = ({ done }: Settlement, step: number) =>
  must(done.length === step, done.length > step ? '该步骤已完成，请刷新后查看' : '请先完成前面的步骤')
/**
 * An empty list passes, as a car may come back with nothing to charge for.
 */
const mustBeAmounts = (items: { amount: unknown }[]) =>
  must(
    items.every(({ amount }) => isMoney(amount)),
    '请输入正确的金额',
  )

export function chkCar(world: World, settlement: Settlement, sent: Inspection, at = now()): void {
  mustBeNext(settlement, 0)
  mustBeAmounts(sent.item)
  // The settlement's own id replaces whatever was sent, because the bill later finds the
  // inspection by it. The step is marked done afterwards, so a refusal in here leaves it open.
  inspect(world, { ...sent, accountsId: settlement.id }, contractOf(world, settlement))
  settlement.done.push(at)
}
export function addAccidents(settlement: Settlement, sent: AccidentStep, at = now()): void {
  mustBeNext(settlement, 1)
  mustBeAmounts(sent.items)
  // A count of 0 is accepted, which a plain test for a value would refuse.
  must(Number.isInteger(sent.accidentNum), '事故数量不能为空')
  must(sent.handler, '处理人不能为空')
  must(isDay(sent.handleTime), '处理时间不能为空')
  settlement.saved.accident = sent
  settlement.done.push(at)
}
export function addViolations(settlement: Settlement, sent: ViolationStep, at = now()): void {
  mustBeNext(settlement, 2)
  mustBeAmounts(sent.items)
  must(Number.isInteger(sent.number), '违章数量不能为空')
  must(sent.reviewer, '审核人不能为空')
  must(isDay(sent.auditTime), '审核时间不能为空')
  settlement.saved.violation = sent
  settlement.done.push(at)
}

/** What the steps before the bill have brought in, and the deposit, once. */
export function billItems(world: World, settlement: Settlement): BillItem[] {
  const { accident, violation } = settlement.saved
  // Whatever these steps bring is a cost to the customer, hence the one direction for all of them.
  const costs = (businessType: number, items: { name: string; amount: number | '' }[]) =>
    items.map(({ name, amount }) => ({ businessType, itemTypeName: name, incomeType: COLLECT, amount: Number(amount) }))
  const deposit = depositOf(world, contractOf(world, settlement))
  // An inspection is kept in its own collection and not among the saved steps. If none is found,
  // the bill has no rows from it.
  const checks: CheckItem[] = world.rows(inspections).find(row => row.accountsId === settlement.id)?.items ?? []
  // The business type tells where a row comes from: 0 deposit, 1 inspection, 2 accidents, 3
  // violations. The check of the bill relies on 0 to set the deposit aside. A deposit of 0 makes
  // no row.
  return [
    ...(deposit ? [{ businessType: 0, itemTypeName: '押金', incomeType: REFUND, amount: deposit }] : []),
    ...costs(
      1,
      checks.map(({ deliveryTypeName, amount }) => ({ name: deliveryTypeName, amount })),
    ),
    ...costs(
      2,
      (accident?.items ?? []).map(item => ({ name: item.accidentTypeName, amount: item.amount })),
    ),
    ...costs(
      3,
      (violation?.items ?? []).map(item => ({ name: item.violationTypeName, amount: item.amount })),
    ),
  ]
}
/** More than 0 goes back to the customer, less is collected. */
function balanceOf(world: World, settlement: Settlement, own: FinanceItem[]): number {
  // With a deposit of 2000, an inspection cost of 300 and an accident cost of 500, this adds 2000,
  // -300 and -500 to 1200 for the customer.
  const signed = [...billItems(world, settlement), ...own].map(({ incomeType, amount }) =>
    incomeType === REFUND ? Number(amount) : -Number(amount),
  )
  return sum(signed).toNumber()
}
/** The bill goes out with all that it is made of, the rows of other steps too. */
function mustHold(items: FinanceItem[], brought: Pick<BillItem, 'itemTypeName' | 'incomeType' | 'amount'>[]): void {
  // Rows are compared as sorted text, so their order does not matter but their number does: two
  // equal costs must be sent twice.
  const rows = (of: typeof brought | FinanceItem[]) =>
    of.map(({ itemTypeName, incomeType, amount }) => `${itemTypeName} ${incomeType} ${amount}`).sort()
  // Item type 0 marks rows taken over from elsewhere; others were added on the form and are not
  // compared.
  const taken = rows(items.filter(({ itemType }) => itemType === 0))
  must(taken.join('\n') === rows(brought).join('\n'), '账单事项已变更，请核对后再提交')
}
/**
 * A balance of -300.35 must be sent as 2 with 300.35. A balance of 0 counts as collecting, with
 * the amount 0.
 */
const mustBe = (balance: number, direction: number, amount: number) =>
  must(
    direction === (balance > 0 ? REFUND : COLLECT) && amount === Math.abs(balance),
    '账单金额与事项不符，请核对后再提交',
  )

export function addFinance(world: World, settlement: Settlement, sent: FinanceStep, at = now()): void {
  mustBeNext(settlement, 3)
  // Rows added on the form have nothing to be compared with, so their amounts are checked by
  // themselves.
  const own = sent.items.filter(({ itemType }) => itemType !== 0)
  mustBeAmounts(own)
  must(sent.reviewer, '审核人不能为空')
  must(isDay(sent.auditTime), '审核时间不能为空')
  // The deposit is compared apart, because its row is left out of the comparison that follows.
  mustTell(sent, { depositAmount: depositOf(world, contractOf(world, settlement)) }, '押金已变更，请核对后再提交')
  mustHold(
    sent.items,
    billItems(world, settlement).filter(({ businessType }) => businessType !== 0),
  )
  mustBe(balanceOf(world, settlement, own), sent.billType, sent.billAmount)
  settlement.saved.finance = sent
  settlement.done.push(at)
}
/** What the bill has come to: the one item of the tail money. */
export const resultOf = ({ billType, billAmount }: FinanceStep): FinanceResult => ({
  itemTypeName: '财务结算',
  billType,
  billAmount,
})
export function addTailMoney(world: World, settlement: Settlement, sent: TailMoneyStep, at = now()): void {
  mustBeNext(settlement, 4)
  // Present by now: the fourth step has to be done to get here, and it saves the bill.
  const finance = settlement.saved.finance!
  must([COMPLETED, TERMINATED].includes(sent.signStatus), '合同状态不能为空')
  must(sent.reviewer, '审核人不能为空')
  must(isDay(sent.auditTime), '审核时间不能为空')
  must(
    sent.incomeType === finance.billType && sent.balanceAmount === finance.billAmount,
    '尾款与财务账单不符，请重新进入后提交',
  )
  // The expected row is built from the saved bill, so the tail money cannot name another sum or
  // direction.
  const { itemTypeName, billType: incomeType, billAmount: amount } = resultOf(finance)
  mustHold(sent.items, [{ itemTypeName, incomeType, amount }])
  settlement.saved.tail = sent
  settlement.done.push(at)
  const contract = contractOf(world, settlement)
  contract.signStatus = sent.signStatus
  // The sign carries the direction: a refund goes in above 0, an amount to collect below 0.
  closeWith(world, contract, finance.billType === REFUND ? finance.billAmount : -finance.billAmount, at.slice(0, 10))
}

/** Opens a step again, and all that follow it. */
export function goBack(world: World, settlement: Settlement, step: number): void {
  // Steps count from 1 here. Going back to 2 with five done leaves one, so the accidents are next.
  must(step >= 1 && step <= settlement.done.length, '只能撤回至已完成的步骤')
  const contract = contractOf(world, settlement)
  // The contract was closed by the last step alone, so earlier ones have nothing to reopen.
  // Reopening comes first: if it is refused, contract and steps are still as they were.
  if (settlement.done.length === STEPS) {
    reopen(world, contract)
    // The car may have been rented since: it is free either way.
    Object.assign(contract, { signStatus: SETTLING, released: true })
  }
  settlement.done.length = step - 1
}

/** As if the car had never come back. */
export function withdraw(world: World, settlement: Settlement): void {
  must(!settlement.done.length, '结算已开始，不能删除')
  const contract = contractOf(world, settlement)
  // A car that was let go may be rented to somebody else, and the contract cannot run again
  // without it. A car that was not let go needs no such test.
  if (contract.released) mustBeFree(world, contract.carId)
  Object.assign(contract, { signStatus: RUNNING, returnTime: undefined, released: undefined })
  // What was found at the car stays known of the contract, but no other settlement's.
  for (const row of world.rows(inspections)) if (row.accountsId === settlement.id) row.accountsId = 0
  world.remove(settlements, each => each === settlement)
}
