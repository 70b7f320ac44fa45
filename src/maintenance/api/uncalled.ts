import { calls, get, post } from '@/runtime'
import { workshop } from '@/store/backends'

/* What the backend offers besides. No page asks for it yet. */

export const uncalled = calls(workshop, {
  apiCommonAppChecktemplateDropByGet: get('/api/CommonApp/ChecktemplateDrop'),
  apiCommonAppChecktemplateItemsByIdByGet: get('/api/CommonApp/ChecktemplateItemsById'),
  apiCommonAppGetCardSalesiinfoXlByGet: get('/api/CommonApp/GetCardSalesiinfoXl'),
  apiCommonAppGetCompanyLevelByPost: post('/api/CommonApp/GetCompanyLevel'),
  apiCommonAppGetCustomersCardListByGet: get('/api/CommonApp/GetCustomersCardList'),
  apiCommonAppGetmanhourcategoryXlByPost: post('/api/CommonApp/GetmanhourcategoryXl'),
  apiCommonAppGetPrebookProjectXlByGet: get('/api/CommonApp/GetPrebookProjectXl'),
  apiCommonAppGetStoredtemplateXlByPost: post('/api/CommonApp/GetStoredtemplateXl'),
  apiCommonAppGetuserXlByPost: post('/api/CommonApp/GetuserXl'),
  apiCommonAppGetWorkTemplateXlByPost: post('/api/CommonApp/GetWorkTemplateXl'),
  apiCommonAppQueryCategoryDetailListByPost: post('/api/CommonApp/QueryCategoryDetailList'),

  apiAppManhourinfoAddByPost: post('/api/AppManhourinfo/Add'),
  apiAppManhourinfoDelByPost: post('/api/AppManhourinfo/Del'),
  apiAppManhourinfoEditByPost: post('/api/AppManhourinfo/Edit'),
  apiAppManhourinfoGetDetailByPost: post('/api/AppManhourinfo/GetDetail'),
  apiAppManhourinfoQueryManhourinfoListByPost: post('/api/AppManhourinfo/QueryManhourinfoList'),

  apiAppPartinfoGetDetailByPost: post('/api/AppPartinfo/GetDetail'),

  apiAppAddProjectAddByPost: post('/api/AppAddProject/Add'),
  apiAppAddProjectAddProjectlistByPost: post('/api/AppAddProject/AddProjectlist'),
  apiAppAddProjectDelByPost: post('/api/AppAddProject/Del'),
  apiAppAddProjectEditByPost: post('/api/AppAddProject/Edit'),

  apiAuthAccessTokenByPost: post('/api/Auth/AccessToken'),

  apiAppJobrelationGetAllByGet: get('/api/AppJobrelation/GetAll'),

  apiAuthCodeByGet: get('/api/Auth/code'),
  apiAuthExitByGet: get('/api/Auth/Exit'),

  apiFileUploadImageByPost: post('/api/FileUpload/Image'),
  apiFileUploadUeditorUploadByGet: get('/api/FileUpload/UeditorUpload'),
  apiFileUploadUploadByGet: get('/api/FileUpload/upload'),
  apiFileUploadUploadImagesByPost: post('/api/FileUpload/UploadImages', { inAddress: true }),
  apiFileUploadUploadImages2ByPost: post('/api/FileUpload/UploadImages2', { inAddress: true }),

  apiWorkorderBuildBatchBeginBuildByPost: post('/api/WorkorderBuild/BatchBeginBuild'),
  apiWorkorderBuildGetWorkorderOperateByPost: post('/api/WorkorderBuild/GetWorkorderOperate'),
  apiWorkorderBuildQueryWorkorderListByGet: get('/api/WorkorderBuild/QueryWorkorderList'),
  apiWorkorderBuildSendQualityWorkOrderByPost: post('/api/WorkorderBuild/SendQualityWorkOrder'),
  apiWorkorderBuildSendQualityWorkorderListByPost: post('/api/WorkorderBuild/SendQualityWorkorderList'),

  apiWorkQualityCheckCheckpartsDetailByGet: get('/api/WorkQualityCheck/CheckpartsDetail'),
  apiWorkQualityCheckCheckQueryPageListByPost: post('/api/WorkQualityCheck/CheckQueryPageList'),
  apiWorkQualityCheckGetCheckQueryListByPost: post('/api/WorkQualityCheck/GetCheckQueryList'),
  apiWorkQualityCheckSendWorkCheckByPost: post('/api/WorkQualityCheck/SendWorkCheck'),
  apiWorkQualityCheckSendWorkorderCheckListByPost: post('/api/WorkQualityCheck/SendWorkorderCheckList'),
  apiWorkQualityCheckWorkCheckFinishByPost: post('/api/WorkQualityCheck/WorkCheckFinish'),

  apiUserAddByPost: post('/api/User/Add'),
  apiUserDelByPost: post('/api/User/Del'),
  apiUserEditByPost: post('/api/User/Edit'),
  apiUserEditPasswordByPost: post('/api/User/EditPassword'),
  apiUserEditUserInfoByPost: post('/api/User/EditUserInfo'),
  apiUserGetByIdByGet: get('/api/User/GetById'),
  apiUserGetEnableByPost: post('/api/User/GetEnable'),
  apiUserGetuserInfoByPost: post('/api/User/GetuserInfo'),
  apiUserQueryPageListByPost: post('/api/User/QueryPageList'),
  apiUserSetPasswordByPost: post('/api/User/SetPassword'),

  apiSysLogGetErrorLogListByPost: post('/api/SysLog/GetErrorLogList'),
  apiSysLogGetLoginListByPost: post('/api/SysLog/GetLoginList'),
  apiSysLogGetOperatLogListByPost: post('/api/SysLog/GetOperatLogList'),

  apiStoredCardsalesAddByPost: post('/api/StoredCardsales/Add'),
  apiStoredCardsalesDelByPost: post('/api/StoredCardsales/Del'),
  apiStoredCardsalesEditByPost: post('/api/StoredCardsales/Edit'),
  apiStoredCardsalesGetDetailByPost: post('/api/StoredCardsales/GetDetail'),
  apiStoredCardsalesQueryStoredtemplateListByPost: post('/api/StoredCardsales/QueryStoredtemplateList'),
  apiStoredCardsalesRevokeByPost: post('/api/StoredCardsales/Revoke'),

  apiStoredrechargeAddByPost: post('/api/Storedrecharge/Add'),
  apiStoredrechargeDelByPost: post('/api/Storedrecharge/Del'),
  apiStoredrechargeEditRevokeRechargeByPost: post('/api/Storedrecharge/EditRevokeRecharge'),
  apiStoredrechargeGetDetailByPost: post('/api/Storedrecharge/GetDetail'),
  apiStoredrechargeQueryStoredtemplateListByPost: post('/api/Storedrecharge/QueryStoredtemplateList'),
  apiStoredrechargeRevokeRechargeByPost: post('/api/Storedrecharge/RevokeRecharge'),

  apiStoredtemplateAddByPost: post('/api/Storedtemplate/Add'),
  apiStoredtemplateDelByPost: post('/api/Storedtemplate/Del'),
  apiStoredtemplateEditByPost: post('/api/Storedtemplate/Edit'),
  apiStoredtemplateGetDetailByPost: post('/api/Storedtemplate/GetDetail'),
  apiStoredtemplateQueryStoredtemplateListByPost: post('/api/Storedtemplate/QueryStoredtemplateList'),

  apiWorkOrderDelOrderInfoByPost: post('/api/WorkOrder/DelOrderInfo'),
  apiWorkOrderGetWorkOrderPayDetailByPost: post('/api/WorkOrder/GetWorkOrderPayDetail'),
  apiWorkOrderIsUserSettlementByGet: get('/api/WorkOrder/IsUserSettlement'),
  apiWorkOrderSaveFastOrderInfoByPost: post('/api/WorkOrder/SaveFastOrderInfo'),

  apiWashCarOrderDelByPost: post('/api/WashCarOrder/Del'),

  apiFinancialoweGetGzdDetailByPost: post('/api/Financialowe/GetGzdDetail'),

  apiExpenseOrderAddByPost: post('/api/ExpenseOrder/Add'),
  apiExpenseOrderDelByPost: post('/api/ExpenseOrder/Del'),
  apiExpenseOrderEditByPost: post('/api/ExpenseOrder/Edit'),

  apiReportStatisticsGetProjectCollectByPost: post('/api/ReportStatistics/GetProjectCollect'),
  apiReportStatisticsGetWorkOrderIndexByPost: post('/api/ReportStatistics/GetWorkOrderIndex'),
  apiReportStatisticsGetWorkOrderPayByPost: post('/api/ReportStatistics/GetWorkOrderPay'),
  apiReportStatisticsGetWorkOrdeTrendAnalysisByPost: post('/api/ReportStatistics/GetWorkOrdeTrendAnalysis'),

  apiProcureAuditByPost: post('/api/Procure/Audit'),
  apiProcureDelByPost: post('/api/Procure/Del'),
  apiProcureGetProcurePartsListByPost: post('/api/Procure/GetProcurePartsList'),
  apiProcurePutProcureStockentryByPost: post('/api/Procure/PutProcureStockentry'),
  apiProcureUpdateProcureStockPayByPost: post('/api/Procure/UpdateProcureStockPay'),
  apiProcureUpdateStockProcureByPost: post('/api/Procure/UpdateStockProcure'),

  apiPrebookinfoAddByPost: post('/api/Prebookinfo/Add'),
  apiPrebookinfoEditStatusByPost: post('/api/Prebookinfo/EditStatus'),

  apiMeetCarinfoDelByPost: post('/api/MeetCarinfo/Del'),

  apiStockinfoGetDetailByPost: post('/api/Stockinfo/GetDetail'),
  apiStockinfoQueryPageKcListByPost: post('/api/Stockinfo/QueryPageKcList'),
  apiStockinfoSetStockCwByPost: post('/api/Stockinfo/SetStockCW'),

  apiStockexportQueryPageitemListByPost: post('/api/Stockexport/QueryPageitemList'),

  apiWorkOrderPartGetPartStockentryListByPost: post('/api/WorkOrderPart/GetPartStockentryList'),
  apiWorkOrderPartReturnPartsByPost: post('/api/WorkOrderPart/ReturnParts'),
  apiWorkOrderPartWorkOrderPartReturnListByPost: post('/api/WorkOrderPart/WorkOrderPartReturnList'),

  apiAppShopCustomersCarBindCarByPost: post('/api/AppShopCustomersCar/BindCar'),
  apiAppShopCustomersCarEditCarGradeByPost: post('/api/AppShopCustomersCar/EditCarGrade'),
})
