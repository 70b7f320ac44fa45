import { user } from '$ajax/user'
import { encryptDES } from '@/utils/cipher'

/** What an SMS code is good for, as the content backend counts it. */
const smsTypes = {
  login: 1,
  register: 2,
  bindPhone: 3,
  cancellation: 4,
  password: 17,
  withdrawal: 21,
} as const
export type SmsPurpose = keyof typeof smsTypes

/** Seconds until the same number may ask again. */
export const SMS_PAUSE = 60

export const sendSmsCode = (phone: string, purpose: SmsPurpose): Promise<unknown> =>
  user.SendALLSmsNew({ mobile: encryptDES(phone, 'yzm'), smsType: smsTypes[purpose], timeNum: SMS_PAUSE })
