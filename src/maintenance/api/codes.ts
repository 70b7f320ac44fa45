/** What the workshop’s codes mean, as staff read it. In a picker they stand in the order of their codes. */

/** what kind of order it is */
export const EnumWorkType: Record<number, string> = {
  1: '综合单',
  2: '快速单',
  3: '销售单',
  4: '批发单',
  5: '保险单',
  6: '洗车单',
  7: '办卡充值',
}
export const [FULL, QUICK, SALE, WHOLESALE, WASH] = [1, 2, 3, 4, 6] as const

/** what a line of an order is: its `type` */
export const [LABOUR, PART] = [1, 2] as const

/** how far an order is */
export const EnumWorkStatus: Record<number, string> = {
  1: '已开单',
  2: '已报价',
  3: '已施工',
  4: '己完工',
  5: '已结单',
  6: '已取消',
  7: '已收款',
}
/** A paid order comes after a settled one, and 6 is a cancelled one. */
export const STATUS = { opened: 1, quoted: 2, building: 3, completed: 4, settled: 5, cancelled: 6, paid: 7 } as const

/** how far a labour line is, as orders tell it (`status`) */
export const EnumWorkBuildStatus: Record<number, string> = {
  0: '未派工',
  1: '已派工',
  2: '施工中',
  3: '已完工',
  5: '质检驳回',
}

/** the same, as builders’ tasks tell it (`buildStatus`) */
export const EnumWorkOrderItemStatus: Record<number, string> = {
  0: '待施工',
  1: '待完工',
  2: '质检反驳',
  3: '中断',
  4: '完工',
}

/** a customer’s car */
export const EnumCarGradeId: Record<number, string> = { 1: '一级', 2: '二级', 3: '三级', 4: '四级', 5: '五级' }

/** whether an order is paid */
export const EnumPayStatus: Record<number, string> = { 0: '未收款', 1: '已收款', 2: '收讫', 3: '挂账' }

/** whether a line’s parts were handed out */
export const EnumWorkOrderPartsStatus: Record<number, string> = { 0: '未领完', 1: '已领完', 2: '部分领料' }

/** whether the customer is called afterwards */
export const EnumVisitTypeStatus: Record<number, string> = { 1: '正常回访', 2: '不需回访' }

/** how the check of a line went */
export const EnumWorkOrderQualityStatus: Record<number, string> = { 0: '待质检', 1: '质检通过', 2: '质检驳回' }

/** why goods went out */
export const EnumStockexporttype: Record<number, string> = {
  1: '采购退货出库',
  2: '其他出库',
  3: '内领出库',
  4: '出库借调',
  5: '盘点出库',
  6: '组装出库',
  7: '拆卸出库',
  8: '服务出库',
}

/** why goods came in */
export const EnumStockentrytype: Record<number, string> = {
  1: '采购入库',
  2: '其它入库',
  3: '入库借调',
  4: '盘点入库',
  5: '期初入库',
  6: '商品组装入库',
  7: '商品拆卸入库',
  8: '退料入库',
  9: '客户退货',
  10: '平台采购入库',
}
export const PURCHASED = 1

/** whether a part is still sold */
export const EnumStockinfoWorkType: Record<number, string> = { 0: '上架', 1: '下架' }

/** how much of a purchase order has come */
export const EnumProcureStorageStatus: Record<number, string> = { 0: '未入库', 1: '已入库', 2: '部分入库' }

/** why goods go back to the supplier */
export const EnumProcureReturnType: Record<number, string> = { 1: '滞销', 2: '损坏', 3: '其他' }

/** who brought a customer */
export const EnumShopCustomerIntroducerType: Record<number, string> = { 1: '员工', 2: '客户' }

export const EnumShopCustomerVisitType = EnumVisitTypeStatus

/** whether the day by which a credit is due has passed */
export const EnumIsExpTimeText: Record<number, string> = { 0: '未到期', 1: '已到期' }
