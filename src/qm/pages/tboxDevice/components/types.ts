import { TboxNumDeviceType, WIRED, WIRELESS } from '../../../api/deviceCodes'

/** Video terminals come with their platform; staff fit the others. */
export const fittedTypes = [WIRELESS, WIRED].map(value => ({ value, text: TboxNumDeviceType[value]! }))
