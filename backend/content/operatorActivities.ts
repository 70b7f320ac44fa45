import type { OperatorActivity } from '$ajax/operatorActivities'
import { picture } from '../pictures/paths.ts'
import { ok } from '../replies.ts'
import { content } from '../routes.ts'
import { daysAgo } from '../time.ts'
import { collection } from '../world.ts'

const told = `新能源轻卡金融购车节，两年免息，当天提车再送充电卡
城配司机专场：以租代购首付仅需三千元
冷链车型试驾周，凭驾驶证免费试驾半天
老旧货车置换补贴，旧车最高抵两万元
换电重卡团购会，三台起享厂家直降
微面开业季，购车即送全年保险`.split('\n')

export const operatorActivities = collection<OperatorActivity>('id', () =>
  told.map((activityTitle, index) => ({
    id: index + 1,
    activityTitle,
    startTime: daysAgo(6 + index * 3),
    endTime: daysAgo(index * 5 - 40),
    logoPath: picture.scene(index % 2 ? 'shop' : 'depot', 900 + index),
  })),
)

export default content(({ get }) => {
  get('/api/OperatorActivities/getActivitiesList', ({ rows, page }) => ok(page(rows(operatorActivities))))
})
