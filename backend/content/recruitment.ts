/*
 * Serves driver jobs and the profiles of drivers looking for one. Job rows are seeded from a short
 * text table, then filtered by city, tag and pay, and every job leaves through `shown`, which
 * takes out the employer's number unless the caller has a profile. One POST path takes both kinds
 * of input: a body with `dto` becomes a job through `publish`, the other form replaces the
 * caller's profile. Jobs wait for approval, whereas a profile counts at once and so opens the
 * phone numbers straight away.
 */
import type { DriverProfile, JobPosting, JobRecord, JobTag } from '$ajax/recruitment'
import { isPhone } from '../../src/utils/text.ts'
import { cities } from '../catalogue/cities.ts'
import { users } from '../catalogue/users.ts'
import { random } from '../random.ts'
import { ok, refuse } from '../replies.ts'
import { content, type Call } from '../routes.ts'
import { daysAgo, now } from '../time.ts'
import { collection } from '../world.ts'
import { byThemselves } from './asker.ts'
import { categories } from './categories.ts'

/** what is driven, the pay in yuan ("0 0": to be talked about), the tags by their places, and the work itself */
const offers =
  `城配司机（4.2米厢货）|7500 10000|0 2 3|市区门店配送，每天6到8个点，装卸由仓库负责。早上6点出车，下午4点前收车。需C1以上驾照，会开电动货车优先。
微面快递支线司机|5500 7500|3 5 8|从分拨中心到驿站，每天两趟，单程30公里以内。车辆和充电由公司承担，有人带。
冷链配送司机|8500 12000|0 3 7|商超和餐饮的冷链配送，夜里出车，白天休息。要懂冷机操作，会看温度记录仪，有健康证。
重卡换电司机（港口短驳）|12000 16000|1 2 4|港口到堆场短驳，每天5到6趟，换电3分钟。需A2驾照和从业资格证，两年以上驾龄。
同城搬家司机|800 15000|4 8|底薪800元加每单提成，旺季单量足。自带车优先，也可以租公司的车，租金从运费里扣。
电商大件配送安装司机|9000 13000|1 3|家电家具送装一体，两人一车。有安装经验的优先，没有的师傅带教一个月。
蔬菜批发市场送货司机|6500 8500|1 7|凌晨3点到上午10点，固定线路，给食堂和菜店送货。能吃苦，手脚麻利。
驾校新能源货车陪驾教练|0 0|0 6|带新司机熟悉电动货车的能量回收、充电和续航规划。五年以上驾龄，无重大事故。
园区接驳车司机|5000 6000|0 6 8|园区内早晚接驳，中午休息三小时。需A1或B1驾照，待人和气。
建材配送司机|8000 11000|2 4|板材、瓷砖送到工地，有叉车装车。要认得路，会看送货单，能适应临时加单。`
    .split('\n')
    .map(line => {
      // The first line gives `minSalary` 7500, `maxSalary` 10000 and `tags` [0, 2, 3]. The tags
      // are places in `categories.T_DriverRecruitment`, so reordering that list changes what the
      // seeded jobs are tagged with.
      const [position = '', pay = '', tags = '', description = ''] = line.split('|')
      const [minSalary = 0, maxSalary = 0] = pay.split(' ').map(Number)
      return { position, minSalary, maxSalary, tags: tags.split(' ').map(Number), description }
    })

const roads = ['物流大道', '工业北路', '迎宾大道', '创业路', '科技三路']

/** 60 of them in twelve cities; every seventh employer has left no phone number. */
export const jobs = collection<JobRecord>('id', ({ rows }) => {
  // `short` is a const declared further down, so this callback must not run before the module has
  // finished loading.
  const chance = random('jobs')
  return Array.from({ length: 60 }, (_, index) => {
    const { tags, ...offer } = offers[index % offers.length]!
    // Since 5 and 12 share no factor, twelve jobs in a row land in twelve different cities: 0, 5,
    // 10, 3 and so on. The added quotient moves the next round on by one, so job 12 starts at city
    // 1 instead of 0. The list of cities needs at least twelve rows.
    const { province, cityName, districts } = rows(cities)[(index * 5 + Math.floor(index / 12)) % 12]!
    return {
      ...offer,
      id: 60 - index,
      tag: JSON.stringify(tags.map(place => categories.T_DriverRecruitment[place])),
      createTime: daysAgo(index * 0.8 + chance.share()),
      areaName: short(cityName),
      address: `${province}${cityName}${chance.pick(districts)}${chance.pick(roads)}${chance.whole(1, 160)}号`,
      conTel: index % 7 === 3 ? '' : `1380013${String(8000 + index)}`,
    }
  })
})

/** The driver with a rented truck has told who he is. */
export const profiles = collection<Omit<DriverProfile, 'id'>>('userId', () => [
  {
    userId: 1003,
    name: '黄建军',
    jzType: 'B2',
    isCar: 0,
    price: '9000',
    result: '跑珠三角城配六年，会开4.2米和6.8米，没出过事故。',
    openId: '',
    phone: '19900000003',
  },
])

/** Cities come with "市" and without. */
const short = (city: string) => city.replace('市', '')
/**
 * Tags are stored as JSON text, and an empty text reads as no tags.
 */
const tagsOf = ({ tag }: Pick<JobRecord, 'tag'>) => JSON.parse(tag || '[]') as JobTag[]
const isKnown = (tag: JobTag) =>
  categories.T_DriverRecruitment.some(
    ({ categoryDid, categoryDname }) => categoryDid === tag.categoryDid && categoryDname === tag.categoryDname,
  )
const licences = ['C1', 'C2', 'C3', 'C4', 'B1', 'B2', 'A1', 'A2', 'A3', '暂无']

/** Employers hear from drivers who have told who they are: nobody else gets their phone number. */
function shown({ rows, user }: Call, job: JobRecord): JobRecord {
  // Without a signed-in user the id is undefined and matches no profile. The number is blanked on
  // a copy, because changing the stored job would take it away from everyone.
  const hasProfile = rows(profiles).some(({ userId }) => userId === user?.id)
  return hasProfile ? job : { ...job, conTel: undefined }
}

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  get('/api/DriverRecruitment/GetRecruitmentList', call => {
    const { cityName = '', tag, minSalary, maxSalary } = call.query
    // The query counts in thousands of yuan: 5 and 8 become 5000 and 8000. A job paying 7500 to
    // 10000 overlaps that range and stays; one starting at 8000 falls out, as the upper bound is
    // exclusive. A `maxSalary` of 0 leaves the range open at the top. Jobs with pay to be talked
    // about have a `maxSalary` of 0 and drop out once a range is set.
    const [from, to] = [Number(minSalary) * 1000, Number(maxSalary) * 1000]
    const isPaid = (job: JobRecord) =>
      !(from || to) || (job.maxSalary > 0 && job.maxSalary >= from && (!to || job.minSalary < to))
    const found = call
      .rows(jobs)
      .filter(job => !cityName || job.areaName === short(cityName))
      .filter(job => !tag || tagsOf(job).some(({ categoryDid }) => categoryDid === Number(tag)))
      .filter(isPaid)
    // Paging comes first, so `shown` runs just for the jobs of one page.
    return ok(call.page(found).map(job => shown(call, job)))
  })

  get('/api/DriverRecruitment/GetRecruitmentCityInfo', ({ rows }) => {
    // Offers the cities that have a job now, in the order of the city table. Both sides use the
    // short name, since `areaName` is compared without "市".
    const named = new Set(rows(jobs).map(job => job.areaName))
    const known = rows(cities).map(({ cityId, cityName }) => ({ cityId, cityName: short(cityName) }))
    return ok(known.filter(({ cityName }) => named.has(cityName)))
  })

  get('/api/DriverRecruitment/GetRecruitmentDetail', call => {
    const job = call.find(jobs, call.query.id)
    return job ? ok(shown(call, job)) : refuse('该职位不存在或已下架')
  })

  // The `userId` in the query has to be there but does not choose the row: the answer is the
  // signed-in user's own profile, or null when there is none yet.
  signedIn.get('/api/DriverRecruitment/GetDriverInfoDetail', ({ query, find, user }) =>
    query.userId ? ok(find(profiles, user.id) ?? null) : refuse('用户不存在'),
  )

  signedIn.post<{ dto: string; AreaName: string } | DriverProfile>('/api/DriverRecruitment/AddDriverInfo', call => {
    const { body, user } = call
    if (user.handle === 1) return refuse('您已被禁言')
    // The two forms share this path and are told apart by the `dto` key, which holds the posting
    // as JSON text.
    if ('dto' in body) return publish(call, JSON.parse(body.dto) as JobPosting, body.AreaName)
    const { id, userId, name, phone, jzType, isCar, price, result, openId } = body
    // A nonzero `id` is refused, as profiles are replaced whole and have no id of their own. The
    // sent `userId` must be filled in, but the row below is stored under the signed-in user's id.
    if (Number(id) || !userId) return refuse('用户不存在')
    if (!name || !price || !result || ![0, 1].includes(Number(isCar))) return refuse('请把信息填写完整')
    if (!isPhone(phone)) return refuse('手机号格式不正确')
    if (!licences.includes(jzType)) return refuse('驾照类型不正确')
    // Removing first keeps one profile per user, which the collection's `userId` key relies on.
    call.remove(profiles, ({ userId }) => userId === user.id)
    call.add(profiles, () => ({ userId: user.id, name, phone, jzType, isCar, price, result, openId }))
    return ok(1)
  })

  function publish({ find, whenApproved, add, user }: Call, posting: JobPosting, city: string) {
    const { position, tag, address, description, areaName } = posting
    const [minSalary, maxSalary] = [Number(posting.minSalary), Number(posting.maxSalary)]
    // The raw values are tested besides the numbers because `Number('')` is 0 and would pass as
    // pay. Text that is no number becomes NaN, fails both comparisons and is refused, while the
    // string "0" is truthy and passes.
    if (!position || !description || !posting.minSalary || !posting.maxSalary || !(minSalary >= 0 && maxSalary >= 0))
      return refuse('请把信息填写完整')
    // `every` is true for an empty list, so the length is tested first.
    if (!tagsOf(posting).length || !tagsOf(posting).every(isKnown)) return refuse('标签不存在')
    if (!areaName || areaName !== city || !address.includes(areaName)) return refuse('地址与所在城市不符')
    // The phone number comes from the employer's account and not from the posting.
    const conTel = find(users, user?.id)?.tel
    const job = { position, minSalary, maxSalary, tag, address, description, areaName, conTel, createTime: now() }
    // The job was put together above, so `createTime` tells when it was sent; its id is given when
    // it is added.
    whenApproved(() => void add(jobs, id => ({ ...job, id })))
    return ok(1)
  }
})
