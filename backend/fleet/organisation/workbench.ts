/*
 * Works out the workbench's numbers anew at each request by counting what the caller may see. The
 * counting itself is done by the vehicle, contract, device and money modules, whose results are
 * put together here.
 */
import type { TodayFigures } from '../../../src/qm/api/notices.ts'
import { sum } from '../../../src/utils/money.ts'
import { status } from '../../replies.ts'
import { today } from '../../time.ts'
import { holdsCar, seenContracts } from '../contracts/contracts.ts'
import { seenCustomers } from '../contracts/customers.ts'
import { seenDevices } from '../devices/state.ts'
import { incomes } from '../money/receivables.ts'
import { customerCounts } from '../money/reports.ts'
import { seenCars, vehicleCounts } from '../vehicles/lists.ts'
import { companies } from './companies.ts'
import { desk, type Eye } from './desk.ts'
import { daysLeft } from './offices.ts'
import { staff } from './staff.ts'

/** What has been signed, rented out and received since midnight. */
export function todaysFigures(call: Eye): TodayFigures {
  // Times are text that begins with the day, so `today()` must return the day in that same form.
  const isToday = (time: string) => time.startsWith(today())
  // Read once for two counts: a contract signed today that starts tomorrow is in the first but not
  // in the second.
  const contracts = seenContracts(call)
  return {
    cntractCount: contracts.filter(({ createTime }) => isToday(createTime)).length,
    rentCarCount: contracts.filter(contract => holdsCar(contract) && isToday(contract.startTime)).length,
    ssAmount: sum(
      incomes(call)
        .filter(({ sjPayTime }) => isToday(sjPayTime))
        .map(({ sjAmount }) => sjAmount),
    ).toNumber(),
  }
}

export default desk(({ get, post }) => {
  /** The figures that the workbench shows: each counts the rows of the list behind it. */
  post('/api/AppReportCarprofit/GetAPPReportManage', call => {
    const gpsCarCount = seenDevices(call).length
    // Spread in order, so a later key would replace an earlier one of the same name.
    return status.ok({ ...vehicleCounts(call), ...customerCounts(call), gpsCarCount })
  })

  get('/api/AppCompany/GetUserDetailById', call => {
    // Name and term are those of the caller's own company, while the counts below cover everything
    // the caller sees.
    const { id, name, registerTime, expireTime } = call.find(companies, call.me.companyId)!
    return status.ok({
      id,
      companyName: name,
      carNum: seenCars(call).length,
      customerNum: seenCustomers(call).length,
      personnelNum: call.rows(staff).filter(call.sees).length,
      registerTime,
      expireTime,
      expireDay: daysLeft(expireTime),
    })
  })
})
