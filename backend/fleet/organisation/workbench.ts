import { status } from '../../replies.ts'
import { customerCounts } from '../money/reports.ts'
import { devices } from '../devices/register.ts'
import { seenCars, vehicleCounts } from '../vehicles/lists.ts'
import { desk } from './desk.ts'

/** The figures that the workbench shows: each counts the rows of the list behind it. */
export default desk(({ post }) => {
  post('/api/AppReportCarprofit/GetAPPReportManage', call => {
    const seen = new Set(seenCars(call).map(({ id }) => id))
    const gpsCarCount = call.rows(devices).filter(({ carId }) => seen.has(carId)).length
    return status.ok({ ...vehicleCounts(call), ...customerCounts(call), gpsCarCount })
  })
})
