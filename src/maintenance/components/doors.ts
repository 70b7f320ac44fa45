/*
 * Turns the names of desk entries into doors, each with its text, page address and picture.
 */
import type { Door } from '@/components/desk/doors'

/** The pages that the workshop's staff open from their desk. */
const pages = {
  新建工单: 'workOrder/add',
  新建接车单: 'meetcarinfo/add',
  新建洗车单: 'washCarOrder/add',
  工单记录: 'workOrder/workOrder',
  接车单记录: 'meetcarinfo/meetcarinfo',
  洗车单记录: 'washCarOrder/washCarOrder',
  报销单记录: 'expenseOrder/expenseOrder',
  客户车辆: 'shopCustomersCar/shopCustomersCar',
  预约记录: 'prebookinfo/prebookinfo',
  库存查询: 'stockinfo/stockinfo',
  采购订单: 'Procure/Procure',
  入库: 'stockentry/stockentry',
  出库: 'stockexport/stockexport',
  配料管理: 'workOrderPart/workOrderPart',
  服务收款: 'financialowe/WorkOrderPayPageList',
  挂账明细: 'financialowe/financialowe',
  挂账记录: 'financialowe/financialowe',
  派工任务: 'sendWorkorder/sendWorkorder',
  施工任务: 'buildWorkOrder/buildWorkOrder',
  质检任务: 'qualityTask/qualityTask',
}

/**
 * The doors come in the order of the names given. 入库 leads to
 * `maintenance/pages/stockentry/stockentry` and shows `入库.png`; 派工任务 has no picture under its own
 * name here and takes that of 维修案例.
 */
export const doors = (...names: (keyof typeof pages)[]): Door[] =>
  names.map(text => ({
    text,
    url: `maintenance/pages/${pages[text]}`,
    picture: `/main_image/app-image/maintenance/home-icon/${text === '派工任务' ? '维修案例' : text}.png`,
  }))
