/** The five main pages of the fleet half; they replace one another. `right` is what their user needs. */
export const tabbarList: readonly { pagePath: string; text: string; right?: [controller: string, action: string] }[] = [
  { pagePath: '/qm/pages/tboxDevice/tboxDevice', text: '设备', right: ['ApptboxDevice', 'List'] },
  { pagePath: '/qm/pages/statistics/statistics', text: '统计' },
  { pagePath: '/qm/pages/home/home', text: '工作台' },
  { pagePath: '/qm/pages/carinfo/carinfo', text: '车辆', right: ['AppCarinfo', 'GetCarinfoList'] },
  { pagePath: '/qm/pages/sjDriver/sjDriver', text: '客户', right: ['AppSjDriver', 'GetSjDriverList'] },
]
