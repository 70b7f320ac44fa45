import { holds } from '@/components/form/listed'
import { useLook } from '@/components/form/lostReply'
import { Failure } from '@/runtime'
import { contracts, type ContractChoice, type ContractRecord } from '../../api/contracts'

/** How a contract stands by now. */
export const contractNow = async (id: number): Promise<ContractRecord> =>
  (await contracts.ContractInfoGetGetContractDetail({ id })).data

const ENDED = [-1, 2, 3]

/**
 * Before something is done with a contract: a colleague may have been faster. Only what is seen stops it; whoever may not
 * look, or can't, leaves it to the backend. Calls tell names in ways of their own: `read` is the one that has told what is known.
 */
export function useMustStillBe(
  read: (id: number) => Promise<ContractRecord | ContractChoice | undefined> = contractNow,
) {
  const inTime = useLook()
  return async (id: number, known: Partial<ContractRecord>, otherwise: string): Promise<void> => {
    const contract = await inTime(() => read(id))
    if (!contract) return
    if (ENDED.includes(Number(contract.signStatus)) || !holds(contract, known)) throw new Failure(otherwise)
  }
}

/** The picker's rows whose plate or number holds this text. */
export async function choicesFor(param: string, signStatus: number | null = null): Promise<ContractChoice[]> {
  const asked = { type: 3, carNumber: '', fullName: '', driverId: '', param, signStatus }
  return (await contracts.ContractInfoGetQueryListCom({ pageIndex: 1, pageSize: 50, ...asked })).data ?? []
}

const RUNNING = 1
/** The contracts that a car runs under: a renewed one may run on beside the new one. */
export const runningFor = async (carNumber: string): Promise<ContractChoice[]> =>
  (await choicesFor(carNumber, RUNNING)).filter(row => row.carNumber === carNumber)

/** The contract that a car runs under, if it is on these terms: a colleague may have signed another one. */
export async function signedFor(carNumber: string, terms: object): Promise<ContractChoice | false> {
  for (const running of await runningFor(carNumber))
    if (holds(await contractNow(running.id), { carNumber, ...terms })) return running
  return false
}
