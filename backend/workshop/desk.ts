import { deskOf, holds, type Desk, type Right } from '../desk.ts'
import { workshop, type Call } from '../routes.ts'
import type { World } from '../world.ts'
import { workshopAccounts, type WorkshopAccount } from './people/accounts.ts'

const right = (controllerName: string, actionName: string): Right => ({ controllerName, actionName })
/** All that must be allowed; the rest is open to everybody in the shop. */
const cancelling = [right('WorkOrder', 'CancelOrderInfo')]
const customersCars = [right('AppShopCustomersCar', 'Add'), right('AppShopCustomersCar', 'Edit')]
const everything = [...cancelling, ...customersCars]

const jobs: Record<string, Right[]> = { 老板: everything, 店长: everything, 接车员: customersCars }
export const rightsOf = ({ jobName }: WorkshopAccount): Right[] => jobs[jobName] ?? []

/** Calls of workshop accounts. Each sees the records of its own shop. */
export const desk = deskOf(workshop, {
  door: routes => routes.accounts,
  who: call => call.find(workshopAccounts, call.accountId),
  gone: '维修系统账号已停用，请重新绑定',
  rights: (_world, me) => rightsOf(me),
  needsRight: (controller, action) => holds(everything, controller, action),
  owns: me => (row: { companyId: number }) => row.companyId === me.companyId,
})

/** The world as somebody at work there finds it. */
export type Shop = World & Desk<WorkshopAccount, { companyId: number }>
export type ShopCall<Body = Record<string, unknown>> = Call<Body> & Shop
