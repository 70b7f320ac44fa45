import type { Tone } from '@/utils/states'
import type { DriverViolationRecord } from '../../api/driverCenter'

/** "1" and 1 are the same. */
export const violationState = ({ isCl }: Partial<DriverViolationRecord>): { text: string; tone: Tone } =>
  Number(isCl) === 1 ? { text: '已处理', tone: 'green' } : { text: '待处理', tone: 'red' }
