/*
 * Holds the fleets' staff and drivers, the staff's rights and the dictionary, and answers the
 * calls by which a signed-in member opens a bound account. The member's own record carries the
 * bound ids, and an id in the body counts only if it agrees with them. Rights and dictionary are
 * written as text, one name and its entries a line, and unfolded into rows. Rights are seeded from
 * the staff rows, so each seeded staff member gets a list of their own.
 */
import { status } from '../replies.ts'
import { fleet } from '../routes.ts'
import { collection } from '../world.ts'

/** Staff of the fleets' companies, as the app keeps them in its fleet session. */
export interface Staff {
  /**
   * A member's `bindQmId` is compared with this id, and `rights` uses the same number as its
   * `staffId`.
   */
  id: number
  /** the account that members bind */
  userName: string
  fullName: string
  companyId: number
  companyName: string
  jobName: string
  jgAccount: string
}
export const staff = collection<Staff>('id', () => [
  {
    id: 1,
    userName: 'linxf',
    fullName: '林晓峰',
    companyId: 1,
    companyName: '鹏程绿运车队',
    jobName: '管理员',
    jgAccount: '',
  },
])

/** Drivers who rent from a fleet. */
export interface FleetDriver {
  /**
   * The key of the collection, and what a member's `bindQmDriverId` must equal.
   */
  driverId: number
  fullName: string
  tel: string
  companyName: string
}
export const fleetDrivers = collection<FleetDriver>('driverId', () => [
  { driverId: 1, fullName: '黄建军', tel: '19900000003', companyName: '鹏程绿运车队' },
])

/** What a manager may do: a controller and its actions a line. */
const managerRights = `AppCarAccident Add Delete Edit GetCarAccidentList GetDetail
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
Appdevicelive GetRemoteTimelines getdeviceliveaddr voice
ApptboxDevice Add AddCarboxDevice AddSetCommand Edit GetAdasMileageList GetDeviceState GetTboxDeviceStop GetUserWarningInfo GetUserWarningListById GetdeviceLocation List SetCommand UpdateWarningState WarningListmg commandSendLis`
  .split('\n')
  .flatMap(line => {
    // The first word is the controller, each further word one action: `AppReceiptYS AddReceiptYSys
    // Del` becomes two rights, both with the controller `AppReceiptYS`. Words must be parted by
    // exactly one space, since a double one would yield an action with an empty name.
    const [controllerName = '', ...actions] = line.split(' ')
    return actions.map(actionName => ({ controllerName, actionName }))
  })

export interface Right {
  controllerName: string
  actionName: string
}
/** the rights of a staff member: a manager has them all */
export const rights = collection<{ staffId: number; buttons: Right[] }>('staffId', ({ rows }) =>
  rows(staff).map(each => ({ staffId: each.id, buttons: [...managerRights] })),
)

/** A dictionary entry; pages ask for all of them at once. */
export interface DictionaryEntry {
  id: number
  categoryCode: string
  /**
   * The entry's place in its line as text, counted from 1; it starts again in every category,
   * while `id` runs on through all of them.
   */
  dicValue: string
  dicName: string
  sort: number
}
/**
 * A name's place in its line becomes its `dicValue`, so a new name belongs at the end: put in
 * earlier, it would shift the values of those behind it.
 */
const words = `IncomePayType 微信 支付宝 银行转账 现金 POS刷卡
insureType 交强险 商业险 承运人责任险
driver_licence A1 A2 B1 B2 C1 C2`
export const dictionary = collection<DictionaryEntry>('id', () =>
  words
    .split('\n')
    .flatMap(line => {
      // `C1` is the fifth name of the third line, so it gets `dicValue` '5' and `sort` 5. Five and
      // three entries come before that line, so its `id` is 13.
      const [categoryCode = '', ...names] = line.split(' ')
      return names.map((dicName, index) => ({ categoryCode, dicValue: String(index + 1), dicName, sort: index + 1 }))
    })
    .map((entry, index) => ({ id: index + 1, ...entry })),
)

export default fleet(({ post, signedIn }) => {
  // A binding opens only the account that the member has really bound.
  signedIn.post<{ id: number; accountBinding: string }>('/api/AppAuth/AccessToken', ({ body, user, find }) => {
    const bound = find(staff, body.id)
    // Both the id and the account name must match the member's record; an unknown id leaves
    // `bound` undefined and ends in the same refusal.
    const isTheirs = bound && user.bindQmId === bound.id && user.accountBinding === body.accountBinding
    return isTheirs ? status.ok(bound) : status.refuse('企业账号绑定已失效，请重新绑定')
  })

  signedIn.post<{ driverId: number }>('/api/AppAuth/AccessDiriverToken', ({ body, user, find }) => {
    const driver = find(fleetDrivers, body.driverId)
    if (!driver || user.bindQmDriverId !== driver.driverId) return status.refuse('司机账号绑定已失效，请重新绑定')
    // The row has only `driverId`, so the same number is added as `id`.
    return status.ok({ id: driver.driverId, ...driver })
  })

  // Looked up by the member's binding, not by anything sent; without a rights row the answer is an
  // empty list.
  signedIn.get('/api/AppJobrelation/GetButton', ({ user, find }) =>
    status.ok(find(rights, user.bindQmId)?.buttons ?? []),
  )

  // `count` is the size of the whole dictionary, not of the page returned.
  post('/api/AppCommon/QueryCategoryDetailList', ({ rows, page }) =>
    status.ok({ data: page(rows(dictionary)), count: rows(dictionary).length }),
  )
})
