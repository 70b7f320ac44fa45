import { calls, get, post } from '@/runtime'
import { lease, leaseForCustomers, type StatusReply } from '@/store/backends'
import type { Tone } from '@/utils/states'
import { forBothSides, type Page, type Paging } from './sides'

export const PENDING = 0
export const ARRIVED = 1
export const FINISHED = 2
export const CANCELLED = 3
export const SIGNED = 4
/** From then on its customer owes what the plan says. */
export const isSigned = ({ orderStatus }: Pick<LeaseOrder, 'orderStatus'>): boolean =>
  orderStatus === SIGNED || orderStatus === FINISHED

/** How an order stands; `RecordCard` takes them as its tag. */
export const orderStates: Record<number, { text: string; tone: Tone }> = {
  [PENDING]: { text: '待处理', tone: 'orange' },
  [ARRIVED]: { text: '已到店', tone: 'blue' },
  [FINISHED]: { text: '已完结', tone: 'green' },
  [CANCELLED]: { text: '已取消', tone: 'grey' },
  [SIGNED]: { text: '已签约', tone: 'blue' },
}

/** A customer's order at a store, with its own copy of the plan. */
export interface LeaseOrder {
  id: number
  orderNo: string
  orderStatus: number
  createTime: string
  /** first and last day of use */
  strTime: string
  endTime: string
  storId: number
  /** the store's, in lists and in the record */
  name: string
  storeName: string
  /** the store's, enciphered (context "tv") */
  tel: string
  /** the customer's, in clear */
  malName: string
  malMobile: string
  vehicleName: string
  periods: number
  monthly: number
  deposit: number
  /** 2 = its rent can be withheld at Alipay, once it is signed */
  signType: number
  /** 1 = the customer has signed there */
  isSign: number
  /** when the customer came, when it was signed, cancelled and finished */
  oneData: string | null
  fourData: string | null
  treeData: string | null
  towData: string | null
  fiveData: string | null
  /** the merchant's when the customer came; why it was cancelled */
  remarks1: string
  remarks3: string
  /** photos of the signing, joined with "," */
  imagesItem: string
  /** agreements with Alipay: status 2 signed, 4 signed and ended */
  itemlist: { status: number; createTime: string; updateTime: string | null }[]
}

export interface NewOrder {
  /** the plan's id */
  rantId: number
  vehicleId: number
  storId: number
  createId: number
  strTime: string
  endTime: string
  malName: string
  malMobile: string
}

/** What customers do. */
export const orders = calls(leaseForCustomers, {
  AppAdd: post<NewOrder, StatusReply<number>>('/api/App/Add'),
  AppQueryPageList: post<Paging & { createId: number }, Page<LeaseOrder>>('/api/App/QueryPageList'),
  /** cancels it */
  AppOrderQx: get<{ id: number; remarks3: string }, StatusReply>('/api/App/OrderQx'),
  /** Prepares an agreement with Alipay and answers the parameters that open it there. */
  UserAliPayAdd: post<
    {
      channel: 'ALIPAYAPP'
      /** the order's store */
      companyId: number
      contractId: number
      contractNo: string
      /** the order once more */
      driverId: number
    },
    StatusReply<string | null>
  >('/api/UserAliPay/Add'),
})

/** What merchants do with the orders at their stores. */
export const storeOrders = calls(lease, {
  AppStoreOrderQueryPageList: post<Paging, Page<LeaseOrder>>('/api/AppStoreOrder/QueryPageList'),
  /** the customer has come, or the order is cancelled */
  AppStoreOrderAudit: post<
    { id: number } & (
      { orderStatus: typeof ARRIVED; remarks1: string } | { orderStatus: typeof CANCELLED; remarks3: string }
    ),
    StatusReply
  >('/api/AppStoreOrder/Audit'),
})

/** One amount that the customer of a signed order owes. */
export interface LeaseInstalment {
  id: number
  stage: number
  /** ContractPayitem */
  type: number
  typeName: string
  /** when it is due */
  ysPayTime: string
  amount: number
  /** due, and received so far */
  dsAmount: number
  ysAmount: number
  /** 0 open, 1 paid in part, 2 paid */
  status: number
}
/** What was paid for an instalment. */
export interface LeasePayment {
  id: number
  sjPayTime: string
  /** IncomePayType */
  payType: number
  amount: number
  remark: string
}

/** One order and its money: `order(isUser).AppOrderGetDetail({ id })`. */
export const order = forBothSides({
  AppOrderGetDetail: get<{ id: number }, StatusReply<LeaseOrder>>('/api/App/OrderGetDetail'),
  AppYsQueryPageList: post<Paging & { orderId: number }, Page<LeaseInstalment>>('/api/App/YsQueryPageList'),
  AppSsQueryPageList: post<Paging & { ysId: number }, Page<LeasePayment>>('/api/App/SsQueryPageList'),
})
