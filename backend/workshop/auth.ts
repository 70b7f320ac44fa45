/*
 * Gives a signed-in member a workshop token for the account bound to them, and tells workshop
 * staff which action has a button. The two routes stand behind different guards: the first needs a
 * member, the second the staff.
 */
import { status } from '../replies.ts'
import { workshop } from '../routes.ts'
import { newToken } from '../sessions.ts'
import { collection } from '../world.ts'

/** An account of a repair workshop. */
export interface WorkshopAccount {
  id: number
  /** the account that members bind */
  account: string
  fullName: string
  /** 1 = the company's main account, others are its shops */
  accountType: number
  companyId: number
  companyName: string
}
export const workshopAccounts = collection<WorkshopAccount>('id', () => [
  { id: 1, account: 'zhouji', fullName: '周国强', accountType: 1, companyId: 1, companyName: '周记新能源汽车维修' },
])

export default workshop(({ signedIn, staff }) => {
  signedIn.post<{ id: number; accountBinding: string }>('/api/Auth/AccessToken2', ({ body, user, find }) => {
    const bound = find(workshopAccounts, body.id)
    // Id and account name must both match what the user's own row holds. An unknown id gets the
    // same refusal as a wrong binding.
    const isTheirs = bound && user.bindWXId === bound.id && user.wxAccountBinding === body.accountBinding
    return isTheirs
      ? status.ok({ ...bound, token: newToken('workshop', bound.id) })
      : status.refuse('维修系统账号绑定已失效，请重新绑定')
  })

  staff.get('/api/AppJobrelation/GetButton', () =>
    status.ok([{ controllerName: 'WorkOrder', actionName: 'CancelOrderInfo' }]),
  )
})
