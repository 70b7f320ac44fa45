/*
 * Builds the tiles that lead to the freight lists, each with its text, icon, colour and address.
 * The colours group them: orange for what is paid out, green for what comes in, violet for
 * statistics and blue for the rest.
 */
import type { Door } from '@/components/desk/doors'

const [BLUE, ORANGE, GREEN, VIOLET] = ['#1668d6', '#f08a24', '#0e9f6e', '#5f55d6']

/**
 * Paths are given relative to freight/pages, so meet/meet becomes freight/pages/meet/meet.
 */
const tool = (text: string, picture: string, colour: string, path: string): Door => ({
  text,
  picture,
  colour,
  url: `freight/pages/${path}`,
})

/** Every list of the company's freight. Who may do what there, the lists say themselves. */
export const tools: readonly Door[] = [
  tool('我的货源', 'bag-o', BLUE, 'cargo/cargo'),
  tool('司机订单', 'orders-o', BLUE, 'order-list/order-list'),
  tool('应付管理', 'bill-o', ORANGE, 'meet/meet'),
  tool('实付管理', 'paid', ORANGE, 'meet/payList'),
  tool('司机车辆', 'logistics', BLUE, 'driverCar/driverCar'),
  tool('合作单位', 'friends-o', BLUE, 'cooperationUnits/cooperationUnits'),
  tool('应收管理', 'balance-list-o', GREEN, 'receipt/receipt'),
  tool('实收管理', 'cash-back-record-o', GREEN, 'receiptYs/receiptYs'),
  tool('车辆统计', 'bar-chart-o', VIOLET, 'cargoReport/GetProportionReportList'),
  tool('司机统计', 'manager-o', VIOLET, 'cargoReport/GetDriverOrderReportList'),
  tool('财务统计', 'chart-trending-o', VIOLET, 'cargoReport/index'),
]
