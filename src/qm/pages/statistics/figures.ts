/*
 * Defines the cards of the statistics page: for each report, which figures it shows, in what unit
 * and which list lies behind them. Loading a report fetches its data once and turns each figure
 * into a tile with a shortened number, and with a link and a right where a list is given. The
 * reports are finally filtered by the user's rights. Routes and rights are worked out at that late
 * point, not when the module is loaded.
 */
import type { Door } from '@/components/desk/doors'
import { Failure } from '@/runtime'
import { can } from '@/store/rights'
import { multiply } from '@/utils/money'
import { reports } from '../../api/reports'
import { shortenNumber } from './shortenNumber'

/** The list that a figure counts or adds up; only who may see it sees the figure. */
type Behind = () => Pick<Door, 'url' | 'right' | 'replaces'>
/**
 * Returns a function so that the right is looked up when a card is built. Looked up here directly,
 * it would be fixed at import, whatever the user's rights were by then.
 */
const onTop =
  (path: string, ...right: [controller: string, action: string]): Behind =>
  () => ({ url: `/qm/pages/${path}`, right: can(...right) })
/**
 * Same list and right as onTop, with replaces set as well; its parameters are taken from onTop so
 * the two can't drift apart.
 */
const instead =
  (...list: Parameters<typeof onTop>): Behind =>
  () => ({ ...onTop(...list)(), replaces: true })
/** as the cards' tabs say it, also to those who may see none of them */
export const CARDS_NOTE = '提醒：以上是统计是全部数据,点击数据可查看详细'

type Unit = '辆' | '人' | '元' | '%'
/**
 * The field must be a key of the report's data. NoInfer below keeps these rows from widening that
 * set, so a mistyped field is a type error.
 */
type Figure<Field> = [label: string, field: Field, unit: Unit, list?: Behind]

/**
 * A count of 12346 with 辆 gives the value 1.23 and the unit 万辆. A figure without a list spreads
 * undefined, which adds nothing, so its tile has neither url nor right.
 */
function cardOf(text: string, value: number | null | undefined, unit: Unit, list?: Behind): Door {
  // Rates arrive as fractions: 0.125 becomes "12.50", and shortenNumber reads that as 12.5. For
  // the other units a missing value counts as 0.
  const figure = unit === '%' ? multiply(value, 100).toFixed(2) : value || 0
  const short = shortenNumber(figure, { join: false })
  return { text, value: short.value, unit: short.unit + unit, ...list?.() }
}

/** A report's figures. */
const cards =
  <Field extends string>(
    load: () => Promise<{ data: Partial<Record<Field, number | null>> | null }>,
    figures: Figure<NoInfer<Field>>[],
  ) =>
  async (): Promise<Door[]> => {
    const { data } = await load()
    // A report with no data at all is a failure; otherwise it would look like a business with
    // nothing but zeros. A single missing field still shows as 0.
    if (!data) throw new Failure('加载失败')
    return figures.map(([label, field, unit, list]) => cardOf(label, data[field], unit, list))
  }

/**
 * These three are shared because the same list stands behind figures in several reports; a change
 * here reaches all of them.
 */
const returns = onTop('financeRefund/appRefundcarList', 'AppFinanceRefund', 'GetAPPRefundcarList')
const rentDue = onTop('repaymentYs/repaymentYs', 'AppRepaymentYs', 'GetAllList')
const depositDue = onTop('financeRefund/financeRefund', 'AppFinanceRefund', 'GetList')
/**
 * The state goes into the route's query: 0 opens what is still to be paid, 2 what has been paid.
 */
const refunds = (state: number) =>
  onTop(`financeRefund/yfOrYfRefundList?refundStatus=${state}`, 'AppFinanceRefund', 'GetYfOrYfRefundList')
/**
 * States 0, 1 and 2 open contracts waiting to be signed, signed and completed.
 */
const contracts = (state: number) =>
  onTop(`contractInfo/contractInfo?signStatus=${state}`, 'AppContractInfo', 'QueryList')

/**
 * The order here is the order in which the reports are offered. Each report name doubles as the
 * action of the right that is checked, so renaming one hides its report. Field names are spelled
 * as the data has them, and load is undefined for the ledger, so callers must check it before
 * calling.
 */
const all = [
  {
    label: '总体',
    report: 'GetAppReportIndex',
    load: cards(reports.ReportCarprofitGetAppReportIndex, [
      ['新租车辆', 'xZcount', '辆', onTop('carinfo/carinfo', 'AppCarinfo', 'GetCarinfoList')],
      ['退租车辆', 'tZcount', '辆', returns],
      ['需还款客户', 'hkcount', '人', rentDue],
      ['需退押金客户', 'ytyjcount', '人', depositDue],
      ['空置率', 'kZl', '%'],
      ['逾期率', 'yQl', '%'],
      ['维修率', 'wXl', '%'],
      ['事故率', 'sGl', '%'],
    ]),
  },
  {
    label: '车辆',
    report: 'GetAppCarinfoTJ',
    load: cards(reports.ReportCarprofitGetAppCarinfoTJ, [
      ['已租车辆', 'yzTotal', '辆', instead('carinfo/carinfo', 'AppCarinfo', 'GetCarinfoList')],
      ['未租车辆', 'dzTotal', '辆', instead('carinfo/carinfo?tab=1', 'AppCarinfo', 'GetCarinfoList')],
      ['停运车辆', 'tyTotal', '辆', onTop('carinfo/search?rentingStatus=4', 'AppCarinfo', 'GetCarinfoList')],
      ['需续保险车辆', 'insureCount', '辆', onTop('carinfo/carInsureListDq', 'AppCarinfo', 'GetCarInsureListDq')],
      ['需年检车辆', 'checkupCount', '辆', onTop('carinfo/carInfoCheckupListDq', 'AppCarinfo', 'CarInfoCheckupListDq')],
      ['维保车辆', 'maintenanceCount', '辆', onTop('repaymentYs/carUphold', 'AppCarUphold', 'GetCarUpholdList')],
      ['事故车辆', 'accident', '辆', onTop('repaymentYs/carAccident', 'AppCarAccident', 'GetCarAccidentList')],
      ['处置车辆', 'czTotal', '辆', onTop('carHand/carHand', 'AppCarHand', 'GetCarHandList')],
      ['已售车辆', 'ysTotal', '辆', onTop('carinfo/search?rentingStatus=2', 'AppCarinfo', 'GetCarinfoList')],
      ['已装GPS车辆', 'gpsTotal', '辆', instead('tboxDevice/tboxDevice', 'ApptboxDevice', 'List')],
      ['退车车辆', 'refundcarCount', '辆', returns],
    ]),
  },
  {
    label: '客户',
    report: 'GetReportDriverList',
    load: cards(reports.ReportCarprofitGetReportDriverList, [
      ['全部客户', 'totalSj', '人', instead('sjDriver/sjDriver?tab=1', 'AppSjDriver', 'GetSjDriverList')],
      ['已租车客户', 'leasedSjCount', '人', instead('sjDriver/sjDriver', 'AppSjDriver', 'GetSjDriverList')],
      ['需交租金客户', 'payrentSjCount', '人', rentDue],
      ['即将到期客户', 'xpireCount', '人', onTop('repaymentYs/fallConnection', 'AppRepaymentYs', 'GetFallConnection')],
      ['需退押金客户', 'refundCount', '人', depositDue],
      [
        '有跟进的客户',
        'followCount',
        '人',
        onTop('driverFollow/driverFollow', 'AppDriverFollow', 'GetSjDriverFollowList'),
      ],
    ]),
  },
  {
    label: '销售',
    report: 'GetReportSalseList',
    load: cards(reports.ReportCarprofitGetReportSalseList, [
      ['待签约客户', 'expSignCount', '人', contracts(0)],
      ['已签约客户', 'signCount', '人', contracts(1)],
      ['已完成', 'completeSignCount', '人', contracts(2)],
    ]),
  },
  {
    label: '财务',
    report: 'GetAppCarinfoCw',
    load: cards(reports.ReportCarprofitGetAppCarinfoCw, [
      ['应收款', 'receivableAmount', '元', onTop('repaymentYs/repaymentYsList', 'AppRepaymentYs', 'GetAllYsList')],
      ['已收款', 'receivedAmount', '元', onTop('financeIncome/financeIncome', 'AppFinanceIncome', 'GetList')],
      ['应付款', 'yfAmount', '元', refunds(0)],
      ['已付款', 'yiFAmount', '元', refunds(2)],
      ['待签约客户', 'dzCount', '人', contracts(0)],
      ['逾期客户', 'lateDriverCount', '人', onTop('repaymentYs/expectContract', 'AppRepaymentYs', 'GetExpectContract')],
      ['需交租金客户', 'payrentSjCount', '人', rentDue],
      ['需退押金客户', 'ytyjCount', '人', depositDue],
    ]),
  },
  { label: '台账', report: 'GetFinanceLedger', load: undefined },
]

/** The reports that this user may see, in their order. The ledger has no cards. */
export const seenReports = () => all.filter(({ report }) => can('AppReportCarprofit', report))
