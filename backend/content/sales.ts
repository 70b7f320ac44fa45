import type { SeriesSales } from '$ajax/sales'
import { levels, series, type Series } from '../catalogue/cars.ts'
import { random } from '../random.ts'
import { ok } from '../replies.ts'
import { content, type Call } from '../routes.ts'
import type { World } from '../world.ts'

/** Months since the year 0: the next month is one more, also in January. */
type Month = number
const yearOf = (month: Month) => Math.floor(month / 12)

/** Last month's figures are the newest there are. */
const newest = (): Month => {
  const now = new Date()
  return now.getFullYear() * 12 + now.getMonth() - 1
}

const HEAVY = 50
const heavyKinds = ['换电牵引车', '充电牵引车', '自卸车', '载货车']
/** What sells most: vans for the city, then the trucks. */
const demand: Record<string, number> = {
  微面: 5200,
  中面: 4300,
  轻卡: 3600,
  大面: 2100,
  小卡: 1500,
  宽体轻客: 950,
  微卡: 620,
  冷藏车: 410,
  MINI卡: 180,
  换电牵引车: 1900,
  充电牵引车: 1150,
  自卸车: 720,
  载货车: 340,
}
/** Factories stand still around the spring festival, and push before the year ends. */
const season = [0.82, 0.55, 1.05, 0.98, 1, 1.08, 0.94, 0.97, 1.12, 1.06, 1.2, 1.38]

/** The vehicle type under which a series is counted. */
export const salesKind = (one: Series): string =>
  one.levelId === HEAVY ? heavyKinds[one.seriesID % 40 < 20 ? one.brandID % 2 : 2 + (one.brandID % 2)]! : one.usageName

/** How many of each series of a vehicle type were sold in a month, the most sold first. */
export function salesOf({ rows }: World, kind: string, month: Month): SeriesSales[] {
  const own = rows(series).filter(one => salesKind(one) === kind)
  const growth = 1 + (month - newest()) * 0.018
  const market = 0.84 + random(`${kind}/${month}`).share() * 0.32
  const sold = own.map(({ seriesID, seriesName, picPath, stopProduction }, place) => {
    const liking = random(`liking${seriesID}`).share() + 0.25
    const chance = 0.85 + random(`sales${seriesID}/${month}`).share() * 0.3
    const share = ((stopProduction ? 0.1 : 1) * liking) / (place + 2)
    return {
      series: seriesName,
      num: Math.round((demand[kind] ?? 300) * share * season[month % 12]! * growth * market * chance),
      picPath,
      seriesID,
    }
  })
  const imported = { series: `进口${kind}`, num: Math.round((sold[0]?.num ?? 0) * 0.12), picPath: '', seriesID: 0 }
  return [...sold, imported].filter(one => one.num > 0).sort((a, b) => b.num - a.num)
}

const total = (world: World, kind: string, month: Month) =>
  salesOf(world, kind, month).reduce((sum, one) => sum + one.num, 0)

const markets = { '': levels.filter(level => level.id !== HEAVY).map(level => level.name), ZK: heavyKinds }

export default content(({ get }) => {
  for (const [suffix, kinds] of Object.entries(markets)) {
    get(`/api/Index/GetLogisticsInfoListDb${suffix}`, world => {
      const month = newest()
      const ranking = kinds.map(models => {
        const num = total(world, models, month)
        const before = total(world, models, month - 1)
        return {
          year: yearOf(month),
          month: (month % 12) + 1,
          models,
          num,
          hbnum: before ? Number(((num / before - 1) * 100).toFixed(1)) : 0,
        }
      })
      return ok(ranking.sort((a, b) => b.num - a.num))
    })

    get(`/api/Index/GetLogisticsInfoListSum${suffix}`, world => {
      const month = newest()
      const sum = (of: Month) => kinds.reduce((all, kind) => all + total(world, kind, of), 0)
      const soFar = Array.from({ length: (month % 12) + 1 }, (_, back) => sum(month - back))
      return ok({ monthNum: soFar[0], yearNum: soFar.reduce((all, one) => all + one, 0) })
    })

    get(`/api/Index/GetLogisticsInfoListXq${suffix}`, (world: Call) => {
      const { year, month, models } = world.query
      const asked = Number(year) * 12 + Number(month) - 1
      // two years of figures are kept
      const kept = asked <= newest() && asked > newest() - 24 && kinds.includes(models!)
      return ok(kept ? salesOf(world, models!, asked) : [])
    })
  }
})
