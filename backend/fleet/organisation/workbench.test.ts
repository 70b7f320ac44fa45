import { expect, test } from 'vitest'
import { counters } from '../../../src/qm/pages/home/desk.ts'
import { atWork } from '../../../tests/atWork.ts'
import { createBackend } from '../../index.ts'
import { holds } from '../../desk.ts'

const cars = 'AppCarinfo/GetAutoAppCarinfoList'
/** The list behind each figure, as its page asks for it, and the right that opens its rows. */
const lists: Record<string, [path: string, asked?: object, opens?: [controller: string, action: string]]> = {
  allCarCount: [cars],
  wzclCarCount: ['AppCarViolation/GetViolationList'],
  yzCarCount: ['AppCarinfo/GetCarinfoList', { rentingStatus: '1' }],
  wzCarCount: ['AppCarinfo/GetCarinfoList', { rentingStatus: '0' }],
  allsjCount: ['AppSjDriver/GetSjDriverList'],
  yzsjCount: ['AppSjDriver/GetDriverleaseList'],
  yqsjCount: ['AppRepaymentYs/GetExpectContract', {}, ['AppSjDriver', 'GetDetail']],
  cxCarCount: ['AppCarAccident/GetCarAccidentList', {}, ['AppCarAccident', 'GetDetail']],
  wbCarCount: ['AppCarUphold/GetCarUpholdList', { status: '1' }, ['AppCarUphold', 'GetDetail']],
  xxbCarCount: ['AppCarinfo/GetCarInsureListDq', {}, ['AppCarInsure', 'GetDetail']],
  yjczlCarCount: ['AppCarHand/GetCarHandList'],
  xnjCarCount: ['AppCarinfo/CarInfoCheckupListDq', {}, ['AppCarCheckup', 'GetDetail']],
  gpsCarCount: ['ApptboxDevice/List', {}, ['ApptboxDevice', 'GetDeviceState']],
  ydclCarCount: [cars, { rentingStatus: '6' }],
  tyclCarCount: [cars, { rentingStatus: '4' }],
  ySclCarCount: [cars, { rentingStatus: '8' }],
  byclCarCount: [cars, { rentingStatus: '7' }],
  YjsclCarCount: [cars, { rentingStatus: '2' }],
}

test.each(['fleet', '车管', '财务', '销售'])(
  '%s may open the list behind each figure and its rows, and finds as many',
  async as => {
    const backend = createBackend({ print: () => {} })
    const { user_info, qm_auth_button = [] } = await atWork(backend, as)
    const headers = { Authorization: `Bearer ${user_info.access_token}` }
    const ask = async (path: string, asked = {}) => {
      const body = JSON.stringify({ pageIndex: 1, pageSize: 1000, ...asked })
      const request = new Request(`http://localhost/fleet/api/${path}`, { method: 'POST', headers, body })
      return (await (await backend.fetch(request)).json()).data
    }
    const figures = await ask('AppReportCarprofit/GetAPPReportManage')
    for (const { key, right } of counters) {
      if (right && !holds(qm_auth_button, ...right)) continue
      const [path, asked, opens] = lists[key]!
      expect([key, !opens || holds(qm_auth_button, ...opens)]).toEqual([key, true])
      const found = await ask(path, asked)
      // Whoever rents two cars stands there twice, and is one customer.
      const ids = new Set((found?.data ?? found)?.map((row: { id?: number }) => row.id ?? row))
      expect([key, ids.size]).toEqual([key, figures[key]])
      expect([key, figures[key] > 0]).toEqual([key, true])
    }
  },
)
