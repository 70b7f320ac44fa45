import { company } from './company'

/** How a company takes cars back: with a settlement that staff work through, or (simple) all at once. */
export type ReturnFlow = 'standard' | 'simple'

const KIND = 5
const KEY = 'returnCarType'
const codes = { standard: '1', simple: '2' }

/** A company that has never chosen takes them back in the standard way. */
export async function readReturnFlow(companyId: number): Promise<ReturnFlow> {
  const { data } = await company.APPCompanySettGetList({ companyId, dicType: KIND })
  const setting = data?.find(({ dicKey }) => dicKey === KEY)
  return String(setting?.dicValue) === codes.simple ? 'simple' : 'standard'
}

export const saveReturnFlow = (companyId: number, flow: ReturnFlow): Promise<unknown> =>
  company.APPCompanySettSett({
    companyId,
    dicType: KIND,
    items: [{ name: '退车流程模式', dicKey: KEY, dicValue: codes[flow] }],
  })
