import { Failure, textOf } from '@/runtime'
import { contracts, type ContractChoice } from '../../api/contracts'

/**
 * The contracts in force whose number or plate holds this text. What was sent without an answer shows in them: a contract
 * that was signed is among them, one whose car was given back is not.
 */
export async function runningContracts(param: string): Promise<ContractChoice[]> {
  const asked = { type: 3, signStatus: 1, carNumber: '', fullName: '', driverId: '', param: param.trim() }
  return (await contracts.ContractInfoGetQueryListCom({ pageIndex: 1, pageSize: 50, ...asked })).data ?? []
}

/**
 * Looks at the contract before something is done with it: a colleague may have been faster. A look that fails has changed
 * nothing, so nobody is told that it may have worked.
 */
export async function stillRunning(
  param: string,
  isIt: (contract: ContractChoice) => boolean,
  otherwise: string,
): Promise<void> {
  const rows = await runningContracts(param).catch(error => {
    throw new Failure(textOf(error))
  })
  if (!rows.some(isIt)) throw new Failure(otherwise)
}
