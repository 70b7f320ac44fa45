/*
 * Answers the request for what a contract's customer needs to sign for bank withholding, and keeps
 * the record of pay items already signed for. The handler finds the contract and its car, decides
 * whether the caller may look, and only then gathers names, car model and pay items. Whether an
 * item counts as signed comes from the withholdings collection through isWithheld.
 */
import type { SignInfo } from '../../../src/qm/api/contracts.ts'
import { encryptDES } from '../../../src/utils/cipher.ts'
import { status } from '../../replies.ts'
import { fleet } from '../../routes.ts'
import { collection, type World } from '../../world.ts'
import { itemsOf } from '../money/receivables.ts'
import { staffOf } from '../organisation/desk.ts'
import { cars, companyOf, modelOf } from '../vehicles/cars.ts'
import { contracts, namesOf, type Contract } from './contracts.ts'
import { customers } from './customers.ts'

/** Pay items that the customer's bank pays by itself. Whoever takes over a contract signs anew. */
export interface Withheld {
  contractId: number
  contractPayitemId: number
  customerId: number
}
export const withholdings = collection<Withheld & { id: number }>('id')
/**
 * Takes its arguments one after the other, so that the result can be handed to some or a filter.
 * The row's own id is not compared. Since customerId is, a row left by an earlier customer does
 * not match the next one.
 */
export const isSame = (one: Withheld) => (other: Withheld) =>
  one.contractId === other.contractId &&
  one.contractPayitemId === other.contractPayitemId &&
  one.customerId === other.customerId
export const isWithheld = ({ rows }: World, one: Withheld): boolean => rows(withholdings).some(isSame(one))

/** The largest instalment of a pay item. */
export const mostOf = ({ amount, splitList }: Pick<Contract['item'][number], 'amount' | 'splitList'>): number =>
  Math.max(amount, ...splitList.map(row => row.amount))

/** When the next instalment of a pay item is due. */
export const nextDue = (world: World, contract: Contract, type: number): string =>
  itemsOf(world, [contract]).find(item => item.dsAmount > 0 && item.type === type)?.ysPayTime ?? ''

export default fleet(({ signedIn }) => {
  // It holds an identity-card number: only for the contract's own driver, and the company's staff.
  signedIn.get('/api/AppContractInfo/GetContractSignInfo', call => {
    const contract = call.find(contracts, call.query.id)
    const car = contract && call.find(cars, contract.carId)
    // Has to come before the permission check, which needs the car to find its company.
    if (!contract || !car) return status.refuse('该合同不存在或已被删除')
    const me = staffOf(call, call.user, call.request)
    // The ids are split and compared whole, so company 1 is not found in "11,12". A caller without
    // a staff record gets undefined here and must pass as the driver below.
    const isTheirs = me?.dataAuthority.split(',').includes(String(companyOf(call, car)))
    if (!isTheirs && call.user.bindQmDriverId !== contract.customerId) return status.refuse('无权限访问', 403)

    const { carNumber, fullName, phone } = namesOf(call, contract)
    // The rest object holds amount and splitList just for mostOf, so the split itself is not sent.
    // ysPayTime is empty when nothing of that type is still owed.
    const info: SignInfo = {
      ...{ contractNo: contract.contractNo, fullName, phone, carNumber },
      ...modelOf(call, car),
      cardNo: encryptDES(call.find(customers, contract.customerId)?.cardNo),
      payitem: contract.item.map(({ id, type, typeName, payMethod, stage, ...item }) => ({
        ...{ id, typeName, payMethod, stage },
        amount: mostOf(item),
        ysPayTime: nextDue(call, contract, type),
        isSign: isWithheld(call, { contractId: contract.id, contractPayitemId: id, customerId: contract.customerId }),
      })),
    }
    return status.ok(info)
  })
})
