import { calls, get, post } from '@/runtime'
import { fleet } from '@/store/backends'

/* What the backend offers besides. No page asks for it yet. */

export const uncalled = calls(fleet, {
  tboxDeviceUpdatestate: post('/api/ApptboxDevice/Updatestate'),

  RepaymentYsYsHandle: post('/api/AppRepaymentYs/YsHandle'),
  RepaymentYsGetYsList: post('/api/AppRepaymentYs/GetYsList'),
  RepaymentYsHandRepaymentYsSms: post('/api/AppRepaymentYs/HandRepaymentYsSms'),
  RepaymentYsDelIncome: post('/api/AppRepaymentYs/DelIncome'),

  FinanceIncomeEditIncome: post('/api/AppFinanceIncome/EditIncome'),
  FinanceIncomeGetYsDriver: post('/api/AppFinanceIncome/GetYsDriver'),
  FinanceIncomeDelIncome: post('/api/AppFinanceIncome/DelIncome'),

  ChkCarList: post('/api/AppChkCar/List'),

  AuthSendCode: post('/api/AppAuth/SendCode'),
  SendCode: post('/api/AppCompany/SendCode'),

  GetCarStopList: post('/api/AppCarinfo/GetCarStopList'),
  /** reads the label of a device */
  IdentificationImgBaidus: post('/api/AppCommon/IdentificationImgBaidus'),

  AppCarViolationGetSycs: post('/api/AppCarViolation/GetSycs'),

  UserEditUserInfo: post('/api/AppUser/EditUserInfo'),
  UserCheckAccountInfo: post('/api/AppUser/CheckAccountInfo'),

  JobrelationGetAll: get('/api/AppJobrelation/GetAll'),

  AdasXjsendcmd: post('/api/AdasXj/sendcmd'),
  AdasXjquerygeosystemrecords: post('/api/AdasXj/querygeosystemrecords'),
  AdasXjaddgeosystemcategory: post('/api/AdasXj/addgeosystemcategory'),
  AdasXjdelgeosystemcategory: post('/api/AdasXj/delgeosystemcategory'),
  AdasXjaddgeosystemrecord: post('/api/AdasXj/addgeosystemrecord'),
  AdasXjdelgeosystemrecord: post('/api/AdasXj/delgeosystemrecord'),
  AdasXjSeachAlarm: post('/api/AdasXj/SeachAlarm'),
  AdasXjreportparkdetailbytime: post('/api/AdasXj/reportparkdetailbytime'),
  AdasXjquerytrips: post('/api/AdasXj/querytrips'),

  AppCommonListXj: post('/api/AppCommon/ListXj'),

  SjDriverGetSjDriverPhoneList: post('/api/AppSjDriver/GetSjDriverPhoneList'),

  ESignatureDetail: post('/api/ESignature/GetDetail'),

  SysCompanyNoticeUserCompanyNoticeList: post('/api/AppSysCompanyNotice/UserCompanyNoticeList'),
})
