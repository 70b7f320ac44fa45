import { formatDate } from '@/utils/dates'
import type { Policy } from '../../../api/vehicleRecords'

/** One kind of insurance, as the form that adds several at once holds it. */
export type PolicySheet = Omit<Policy, 'id' | 'companyId' | 'carId' | 'carNumber' | 'insureAmount'> & {
  insureAmount: number | null
}

export const COMPULSORY = 1
export const COMMERCIAL = 2

export const newSheet = (insureType: number): PolicySheet => ({
  insureType,
  insureName: '',
  insureNo: '',
  insureAmount: null,
  binsureName: '',
  insureStartTime: formatDate(new Date()),
  insureEndTime: '',
  payObject: 0,
  payTime: '',
  remark: '',
  remarkImg: '',
  pictures: '',
  annex: '',
})

type Terms = Pick<Policy, 'insureStartTime' | 'insureEndTime'>
/** What a policy's days must be, in the order in which it is told. */
export const dayRules: [test: (policy: Terms) => unknown, text: string][] = [
  [({ insureStartTime }) => insureStartTime, '保险起始日不能为空'],
  [({ insureEndTime }) => insureEndTime, '保险到期日不能为空'],
  [({ insureStartTime, insureEndTime }) => insureEndTime > insureStartTime, '保险到期日必须大于保险起始日'],
]
