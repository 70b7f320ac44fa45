import { contracts, type ContractChoice } from '../../api/contracts'

/**
 * The contracts in force whose number or plate holds this text. What was sent without an answer shows in them: a contract
 * that was signed is among them, one whose car was given back is not.
 */
export async function runningContracts(param: string): Promise<ContractChoice[]> {
  const asked = { type: 3, signStatus: 1, carNumber: '', fullName: '', driverId: '', param: param.trim() }
  return (await contracts.ContractInfoGetQueryListCom({ pageIndex: 1, pageSize: 50, ...asked })).data ?? []
}
