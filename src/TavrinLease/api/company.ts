import { calls, post } from '@/runtime'
import { leaseForCustomers, type StatusReply } from '@/store/backends'

/** How a company becomes a merchant. */
export const company = calls(leaseForCustomers, {
  AppCompanyRegister: post<
    {
      name: string
      liaisonMan: string
      liaisonPhone: string
      address: string
      /** the business licence */
      img: string
      code: string
    },
    StatusReply
  >('/api/AppCompany/Register'),
  /** `tel` enciphered (context "yzm") */
  AppCompanyCodeNew: post<{ tel: string }, StatusReply>('/api/AppCompany/SendCodeNew'),
})
