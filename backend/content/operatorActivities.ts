import { picture } from '../pictures/paths.ts'
import { ok } from '../replies.ts'
import { content } from '../routes.ts'
import { daysAgo } from '../time.ts'
import { collection } from '../world.ts'

/** A promotion that an operator runs, such as a discount on a day or a test drive weekend. */
export interface OperatorActivity {
  id: number
  activityTitle: string
  startTime: string
  endTime: string
  logoPath: string
}

const told = `新能源轻卡金融购车节，两年免息，当天提车再送充电卡|免息购车节
城配司机专场：以租代购首付仅需三千元|以租代购
冷链车型试驾周，凭驾驶证免费试驾半天|试驾周
老旧货车置换补贴，旧车最高抵两万元|置换补贴
换电重卡团购会，三台起享厂家直降|重卡团购
微面开业季，购车即送全年保险|开业季`.split('\n')

export const operatorActivities = collection<OperatorActivity>('id', () =>
  told.map((line, index) => {
    const [activityTitle = '', short = ''] = line.split('|')
    return {
      id: index + 1,
      activityTitle,
      startTime: daysAgo(6 + index * 3),
      endTime: daysAgo(index * 5 - 40),
      logoPath: picture.banner(short, '限时', index + 1),
    }
  }),
)

export default content(({ get }) => {
  get('/api/OperatorActivities/getActivitiesList', ({ rows, page }) => ok(page(rows(operatorActivities))))
})
