import { calls, post } from '@/runtime'
import { workshop } from '@/store/backends'

/** What customers pay and owe, what staff have spent. */
export const money = calls(workshop, {
  apiBakPayAddGzByPost: post('/api/BakPay/AddGz'),
  apiBakPayAddSellByPost: post('/api/BakPay/AddSell'),

  apiFinancialoweGetGzdDetailByPost: post('/api/Financialowe/GetGzdDetail'),
  apiFinancialoweQueryfinancialoweListByPost: post('/api/Financialowe/QueryfinancialoweList'),

  apiExpenseOrderAddByPost: post('/api/ExpenseOrder/Add'),
  apiExpenseOrderDelByPost: post('/api/ExpenseOrder/Del'),
  apiExpenseOrderEditByPost: post('/api/ExpenseOrder/Edit'),
  apiExpenseOrderGetDetailByPost: post('/api/ExpenseOrder/GetDetail'),
  apiExpenseOrderQueryPageListByPost: post('/api/ExpenseOrder/QueryPageList'),

  apiReportStatisticsGetProjectCollectByPost: post('/api/ReportStatistics/GetProjectCollect'),
  apiReportStatisticsGetWorkOrderDailyByPost: post('/api/ReportStatistics/GetWorkOrderDaily'),
  apiReportStatisticsGetWorkOrderIndexByPost: post('/api/ReportStatistics/GetWorkOrderIndex'),
  apiReportStatisticsGetWorkOrderPayByPost: post('/api/ReportStatistics/GetWorkOrderPay'),
  apiReportStatisticsGetWorkOrdeTrendAnalysisByPost: post('/api/ReportStatistics/GetWorkOrdeTrendAnalysis'),
})
