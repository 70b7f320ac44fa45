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
 * look, or can't, leaves it to the backend.
 */
export function useMustStillBe() {
  const inTime = useLook()
  return async (id: number, known: Partial<ContractRecord>, otherwise: string): Promise<void> => {
    const contract = await inTime(() => contractNow(id))
    if (!contract) return
    if (ENDED.includes(Number(contract.signStatus)) || !holds(contract, known)) throw new Failure(otherwise)
  }
}

const RUNNING = 1
/** The contract that a car runs under. Another one's number, or a longer plate, may hold the same text. */
export async function runningFor(carNumber: string): Promise<ContractChoice | undefined> {
  const asked = { type: 3, carNumber: '', fullName: '', driverId: '', param: carNumber, signStatus: RUNNING }
  const { data } = await contracts.ContractInfoGetQueryListCom({ pageIndex: 1, pageSize: 50, ...asked })
  return data?.find(row => row.carNumber === carNumber)
}

/** The contract that a car runs under, if it is on these terms: a colleague may have signed another one. */
export async function signedFor(carNumber: string, terms: object): Promise<ContractChoice | false> {
  const running = await runningFor(carNumber)
  return !!running && holds(await contractNow(running.id), { carNumber, ...terms }) && running
}
