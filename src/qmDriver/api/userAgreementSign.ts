import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** An agreement by which Alipay pays a contract's instalments by itself. */
export interface NewAgreement {
  contractId: number
  /** the driver at Alipay */
  signUserId: string
  contractPayitemId: number
  periodType: 'DAY' | 'MONTH'
  period: number
  /** when it is first paid; empty while nothing is due */
  executeTime: string
  /** the most that is taken at once */
  singleAmount: string
  totalPayments: number
}
export interface Agreement extends NewAgreement {
  id: number
}

export const userAgreementSign = calls(fleet, {
  /** turns Alipay's code into who the driver is there */
  UserAgreementSignGetAuthUid: get<{ code: string }, StatusReply<{ uId: string }>>('/api/UserAgreementSign/GetAuthUid'),
  /** answers the link that Alipay opens */
  UserAgreementSignAdd: post<NewAgreement, StatusReply<string>>('/api/UserAgreementSign/Add'),
})
