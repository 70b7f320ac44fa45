/*
 * Decides which calls each job may make. One table of controllers and actions serves two ends:
 * short patterns are expanded against it into the rights of a job, and a lowercased index of it
 * tells whether a call needs a right at all. An action missing from the table can therefore be
 * granted to nobody and is open to all staff, so removing an entry loosens access instead of
 * tightening it.
 */
import type { Job } from '../../../src/qm/api/staff.ts'
import type { Right } from '../../desk.ts'
import { collection } from '../../world.ts'

/** All that can be allowed: a controller and its actions a line. */
const everything =
  `APPContractAccounts AddCarAccident AddCarTailmoney AddCarViolation AddContractFinance ChkCar DelAccounts GetCarAccident GetCarFinance GetCarViolation GetChkCarInfo GetTailmoneyInfo GoBack List
AppCarAccident Add Delete Edit GetCarAccidentList GetDetail
AppCarBrand Add Delete Edit GetCarBrandList GetDetail
AppCarCheckup Add DeleteList Edit GetCarCheckupList GetDetail
AppCarHand Add Delete Edit GetCarHandList GetDetail
AppCarInsure Add Addnew Delete Edit GetCarInsureList GetDetail
AppCarModel Add Delete Edit GetDetail
AppCarPhoto Add Delete Edit GetAppCarPhotoList GetDetail
AppCarTrailer Add Delete Edit GetrailerList
AppCarUphold Accomplish Add Delete Edit GetCarUpholdList GetDetail
AppCarViolation GetViolationList QueryViolation UpdateViolationsumById
AppCargo AddAppCargo AddCargoCollect AddCargoOrder Del UpdateAppCargoInfo updateCargoOrder
AppCarinfo Add AddDriver CarInfoCheckupListDq Delete Edit GetCarInsureListDq GetCarMileageList GetCarinfoList
AppChkCar AddChkCar GetChkCarInfo
AppCompany Add GetCompanysInfo GetDetail Update
AppContractDelivery AddDelivery GetDelivery QueryList
AppContractInfo Add AddChangecar ContractImgEdit DelContract GetContractDetail GetListYq GetZcRecorder List QueryList Refundcar Renewal ReplaceSjContract
AppCooperationUnits Delete InsertCommaddressInfo UpdatedCommaddressInfo
AppDriverCar BindDriverCarInfo Delete
AppDriverFollow Add GetDetail GetSjDriverFollowList Update
AppFinanceIncome AddIncome GetList
AppFinanceRefund GetAPPRefundcarDetail GetAPPRefundcarList GetByRefundjlDto GetList GetRefundjlDto GetYfOrYfRefundList RefundSubmit
AppMeet Add Del Delpayment UpdateMeetStatus payment
AppReceipt Del GetReceiptDetail UpdateStatus
AppReceiptYS AddReceiptYSys Del
AppRepaymentYs AddIncome GetAllList GetAllYsList GetExpectContract GetFallConnection GetSkjl
AppReportCarprofit GetAPPReportManage GetAppCarinfoCw GetAppCarinfoTJ GetAppReportIndex GetFinanceLedger GetReportDriverList GetReportSalseList
AppSjDriver Add Delete Edit GetDetail GetSjDriverList viewSensitiveData
AppSysCompanyNotice Add Delete GetDetail QueryPageList Update
AppUser Add Del Edit QueryPageList
Appdevicelive GetDeviceStopDetail GetRemoteTimelines getdeviceliveaddr voice
ApptboxDevice Add AddCarboxDevice AddSetCommand Edit GetAdasMileageList GetDeviceState GetTboxDeviceStop GetUserWarningInfo GetUserWarningListById GetdeviceLocation List SetCommand UpdateWarningState WarningListmg commandSendLis`
    .split('\n')
    .map(line => line.split(' '))

/**
 * Matches the beginning of an action and minds the case: `GetDetail` and `List` read, while
 * `viewSensitiveData` and `getdeviceliveaddr` don't and must be granted by name or by a full
 * pattern.
 */
const reading = /^(Get|List|QueryPageList|QueryList|QueryViolation|CarInfoCheckupListDq|WarningListmg|commandSendLis)/

/** `AppCar*` allows all of these controllers' actions, `AppCompany?` those that only read, `AppUser/Add` a single one. */
function rightsOf(patterns: string): Right[] {
  // Patterns with a slash are looked up whole, as controller and action. They also pass through
  // `wanted` below, where they match nothing, since no controller name contains a slash.
  const single = patterns.split(' ').filter(pattern => pattern.includes('/'))
  // A star, or exactly `AppCar?`, matches by prefix; any other pattern needs the full controller
  // name. The closing mark is cut off before comparing.
  const wanted = patterns.split(' ').map(pattern => ({
    begins: pattern.replace(/[*?]$/, ''),
    open: /\*|AppCar\?$/.test(pattern),
    reads: pattern.endsWith('?'),
  }))
  // The result follows the order of the table, not of the patterns, and an action named by several
  // patterns still appears once.
  return everything.flatMap(([controllerName = '', ...actions]) => {
    // The first pattern that fits a controller wins. After `AppCar*`, a later `AppCarInsure?`
    // would restrict nothing, so narrower patterns have to stand first.
    const rule = wanted.find(({ begins, open }) =>
      open ? controllerName.startsWith(begins) : controllerName === begins,
    )
    // Single grants add to the rule. `AppContractInfo? AppContractInfo/Add` yields `Add` plus the
    // reading actions `GetContractDetail`, `GetListYq`, `GetZcRecorder`, `List` and `QueryList`,
    // but not `Renewal`.
    return actions
      .filter(
        action => single.includes(`${controllerName}/${action}`) || (rule && (!rule.reads || reading.test(action))),
      )
      .map(actionName => ({ controllerName, actionName }))
  })
}

/** The account that a company begins with is its administrator's. No other can be given that job. */
export const ADMINISTRATOR = 18

/**
 * Prefixes mind the case, which is why the administrator needs both `App*` and `APP*`: the first
 * misses `APPContractAccounts`. A prefix also takes in more than it may seem to: `AppCar*` covers
 * `AppCargo` and `AppCarinfo`, and `AppReceipt*` covers `AppReceiptYS`. A new controller in the
 * table falls to every job whose prefix fits it.
 */
export const jobs = collection<Job & { rights: Right[] }>('id', () => [
  { id: ADMINISTRATOR, jobName: '管理员', rights: rightsOf('App* APP*') },
  {
    id: 21,
    jobName: '车管',
    rights: rightsOf(
      'AppCar* AppChkCar AppCompany AppContractDelivery AppContractInfo? AppContractInfo/Add AppContractInfo/AddChangecar AppContractInfo/Refundcar APPContractAccounts? APPContractAccounts/ChkCar APPContractAccounts/AddCarAccident APPContractAccounts/AddCarViolation AppDriverCar AppDriverFollow AppSjDriver? AppSysCompanyNotice? Appdevicelive ApptboxDevice AppRepaymentYs/GetExpectContract AppReportCarprofit/GetAPPReportManage AppReportCarprofit/GetAppCarinfoTJ',
    ),
  },
  {
    id: 22,
    jobName: '财务',
    rights: rightsOf(
      'APPContractAccounts AppCarAccident? AppCarCheckup? AppCarInsure? AppCarUphold? AppCarinfo? AppContractInfo? AppContractInfo/Add AppDriverFollow AppFinance* AppMeet AppReceipt* AppRepaymentYs AppReportCarprofit AppSjDriver? AppSysCompanyNotice? ApptboxDevice/GetDeviceState ApptboxDevice/List',
    ),
  },
  {
    id: 23,
    jobName: '销售',
    rights: rightsOf(
      'AppCarAccident? AppCarCheckup? AppCarInsure? AppCarUphold? AppCarinfo? AppContractInfo AppDriverFollow AppSjDriver AppSysCompanyNotice? AppReportCarprofit/GetAPPReportManage AppReportCarprofit/GetReportDriverList AppReportCarprofit/GetReportSalseList AppRepaymentYs/GetExpectContract ApptboxDevice/GetDeviceState ApptboxDevice/List',
    ),
  },
])

/**
 * Lowercased on both sides, so a path written in another case still counts as listed and can't
 * slip past the check for rights.
 */
const known = new Set(
  everything.flatMap(([controller = '', ...actions]) => actions.map(action => `${controller}/${action}`.toLowerCase())),
)
/** What isn't listed is open to all staff. */
export const needsRight = (controller: string, action: string): boolean =>
  known.has(`${controller}/${action}`.toLowerCase())
