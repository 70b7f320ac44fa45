/* What the codes of freight mean, as people read it. In a choice they stand in the order of their codes, -1 last. */

/** how far a cargo is, and the order of the driver who carries it */
export const EnumCargoStatus: Record<number, string> = {
  0: '待发布',
  10: '已发布',
  20: '已接单',
  30: '派送中',
  40: '完成派送',
  50: '结算中',
  55: '已结算',
  [-1]: '取消订单',
}
export const STATUS = {
  kept: 0,
  published: 10,
  taken: 20,
  loaded: 30,
  delivered: 40,
  settling: 50,
  settled: 55,
  cancelled: -1,
} as const
/** Those that a driver is paid for, as lists are asked for them. */
export const DELIVERED = [STATUS.delivered, STATUS.settling, STATUS.settled].join()

/** the same, until it is delivered */
export const EnumCargoStatusMini: Record<number, string> = {
  0: '待发布',
  10: '已发布',
  20: '已接单',
  30: '派送中',
  40: '完成派送',
}

/** the same, as it is called on an order: from 50 on it is the settlement's */
export const StatusList: Record<number, string> = { ...EnumCargoStatus, 50: '系统结算中', 55: '系统结算完成' }

/** when the customer pays */
export const EnumCargoSettlement: Record<number, string> = { 1: '月结', 2: '货到当面付' }

/** who may take a cargo: its `ascription` */
export const EnumCargoAscription: Record<number, string> = { 1: '不限制', 2: '分公司', 3: '车队', 4: '个人' }
export const ANYBODY = 1

/** whether a new cargo is published at once */
export const EnumCargoSendStatus: Record<number, string> = { 0: '暂存', 10: '直接发布' }

/** a payable */
export const EnumCargoRepaymentStatus: Record<number, string> = { 0: '未支付', 1: '部分付款', 2: '付款完成', 3: '坏账' }

/** a receivable */
export const EnumReceiptStatus: Record<number, string> = { 0: '未支付', 1: '部分收款', 2: '收款完成', 3: '坏账' }

/** two of the states of either */
export const SETTLED = 2
export const LOST = 3

/** whether a driver took the cargo, or staff wrote down who carries it: its `isSetOrder` */
export const EnumCargoIsSetOrder: Record<number, string> = { 0: '接单货源', 1: '录单货源' }
export const RECORDED = 1

/** `cargoMode` of a cargo that the company sends out for a deposit and an information fee */
export const DISPATCH = 2
