type Right = [controller: string, action: string]

/** A figure of the company's business, and the list that it counts. */
export interface Counter {
  /** its name in the backend's reply */
  key: string
  label: string
  url: string
  right?: Right
  /** somebody should look after these soon */
  urgent?: boolean
}

const FOLLOW_UP: Right = ['AppDriverFollow', 'Add']
const inStatus = (code: number) => `/qm/pages/carinfo/search?rentingStatus=${code}`

export const counters: readonly Counter[] = [
  { key: 'allCarCount', label: '全部车辆', url: '/qm/pages/carinfo/search' },
  {
    key: 'wzclCarCount',
    label: '违章车辆',
    url: '/qm/pages/carViolation/carList',
    right: ['AppCarViolation', 'GetViolationList'],
  },
  { key: 'yzCarCount', label: '已租车辆', url: '/qm/pages/carinfo/carinfo' },
  { key: 'wzCarCount', label: '未租车辆', url: '/qm/pages/carinfo/carinfo?tab=1' },
  { key: 'allsjCount', label: '全部客户', url: '/qm/pages/sjDriver/sjDriver?tab=1' },
  { key: 'yzsjCount', label: '已租客户', url: '/qm/pages/sjDriver/sjDriver' },
  { key: 'yqsjCount', label: '逾期客户', url: '/qm/pages/repaymentYs/expectContract', right: FOLLOW_UP, urgent: true },
  { key: 'cxCarCount', label: '事故车辆', url: '/qm/pages/repaymentYs/carAccident', right: FOLLOW_UP },
  { key: 'wbCarCount', label: '维保车辆', url: '/qm/pages/repaymentYs/carUphold', right: FOLLOW_UP },
  { key: 'xxbCarCount', label: '续保车辆', url: '/qm/pages/carinfo/carInsureListDq', right: FOLLOW_UP, urgent: true },
  {
    key: 'yjczlCarCount',
    label: '处置车辆',
    url: '/qm/pages/carHand/carHand',
    right: ['AppCarHand', 'GetCarHandList'],
  },
  {
    key: 'xnjCarCount',
    label: '需检车辆',
    url: '/qm/pages/carinfo/carInfoCheckupListDq',
    right: FOLLOW_UP,
    urgent: true,
  },
  { key: 'gpsCarCount', label: 'GPS总数', url: '/qm/pages/tboxDevice/tboxDevice', right: FOLLOW_UP },
  { key: 'ydclCarCount', label: '预订车辆', url: inStatus(6) },
  { key: 'tyclCarCount', label: '停运车辆', url: inStatus(4) },
  { key: 'ySclCarCount', label: '预售车辆', url: inStatus(8) },
  { key: 'byclCarCount', label: '备用车辆', url: inStatus(7) },
  { key: 'YjsclCarCount', label: '已售车辆', url: inStatus(2) },
]

/** A door to what staff do often. */
export type Tool = [text: string, url: string, right: Right, image: string]
export interface ToolGroup {
  text: string
  /** the job whose holders find it open */
  job?: string
  tools: readonly Tool[]
}

export const toolGroups: readonly ToolGroup[] = [
  {
    text: '工具箱',
    tools: [
      ['查违章', 'qm/pages/carViolation/carViolation', ['AppCarViolation', 'QueryViolation'], '1-1'],
      ['安装GPS', 'qm/pages/tboxDevice/add', ['ApptboxDevice', 'Add'], '1-2'],
      ['员工管理', 'qm/pages/user/user', ['AppUser', 'QueryPageList'], '1-3'],
      ['设备管理', 'qm/pages/tboxDevice/tboxDevice', ['ApptboxDevice', 'List'], '1-4'],
      ['锁车记录', 'qm/pages/tboxDevice/commandSendList', ['ApptboxDevice', 'commandSendLis'], '1-5'],
      ['逾期锁车', 'qm/pages/contractInfo/yqList', ['AppContractInfo', 'GetListYq'], '1-6'],
    ],
  },
  {
    text: '车管工具台',
    job: '车管',
    tools: [
      ['车队管理', 'qm/pages/fleet/fleet', ['AppCompany', 'GetCompanysInfo'], '2-1'],
      ['新增车辆', 'qm/pages/carinfo/add', ['AppCarinfo', 'Add'], '2-2'],
      ['新增客户', 'qm/pages/sjDriver/add', ['AppCarinfo', 'AddDriver'], '2-3'],
      ['新增换车', 'qm/pages/contractInfo/AddChangecar', ['AppContractInfo', 'AddChangecar'], '2-4'],
      ['新增退车', 'qm/pages/contractInfo/returnCar', ['AppContractInfo', 'Refundcar'], '2-5'],
      ['新增交车', 'qm/pages/contractDelivery/add', ['AppContractDelivery', 'AddDelivery'], '2-6'],
      ['新增保养', 'qm/pages/carUphold/add', ['AppCarUphold', 'Add'], '2-7'],
      ['新增事故', 'qm/pages/carAccident/add', ['AppCarAccident', 'Add'], '2-8'],
      ['新增年检', 'qm/pages/carCheckup/add', ['AppCarCheckup', 'Add'], '2-9'],
      ['新增保险', 'qm/pages/carInsure/add', ['AppCarInsure', 'Add'], '2-10'],
      ['车辆处置', 'qm/pages/carHand/add', ['AppCarHand', 'Add'], '2-13'],
      ['收车', 'qm/pages/carTrailer/add', ['AppCarTrailer', 'Add'], '2-14'],
      ['品牌管理', 'qm/pages/carBrand/carBrand', ['AppCarBrand', 'GetCarBrandList'], '2-12'],
      ['车型管理', 'qm/pages/carModel/carModel', ['AppCarModel', 'Add'], '2-11'],
    ],
  },
  {
    text: '财务工作台',
    job: '财务',
    tools: [
      ['收租金', 'qm/pages/financeIncome/add', ['AppFinanceIncome', 'AddIncome'], '3-1'],
      ['新增应收', 'qm/pages/repaymentYs/add', ['AppRepaymentYs', 'AddIncome'], '3-2'],
      ['退押金', 'qm/pages/financeRefund/refundSubmit', ['AppFinanceRefund', 'RefundSubmit'], '3-3'],
      ['合同结算', 'qm/pages/contractAccounts/contractAccounts', ['APPContractAccounts', 'List'], '3-4'],
      ['应收款', 'qm/pages/repaymentYs/repaymentYsList', ['AppRepaymentYs', 'GetAllYsList'], '3-5'],
      ['已收款', 'qm/pages/financeIncome/financeIncome', ['AppFinanceIncome', 'GetList'], '3-6'],
    ],
  },
  {
    text: '销售工作台',
    tools: [
      ['新增客户', 'qm/pages/sjDriver/add', ['AppSjDriver', 'Add'], '4-1'],
      ['客户跟进', 'qm/pages/driverFollow/add', ['AppDriverFollow', 'Add'], '4-2'],
      ['新增签约', 'qm/pages/contractInfo/add', ['AppContractInfo', 'Add'], '4-3'],
      ['新增续租', 'qm/pages/contractInfo/renewal', ['AppContractInfo', 'Renewal'], '4-4'],
      ['签约记录', 'qm/pages/contractInfo/contractInfo', ['AppContractInfo', 'QueryList'], '4-5'],
      ['合同换司机', 'qm/pages/contractInfo/replaceSj', ['AppContractInfo', 'ReplaceSjContract'], '4-6'],
    ],
  },
]
