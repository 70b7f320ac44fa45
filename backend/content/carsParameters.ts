/*
 * Works out a model's data sheet from its kind, size, load and battery figures. The result is a
 * list of groups, each a list of label and value pairs in display order. Some values are copied
 * from the model, while others are estimated by kind or vary with the last digit of carID, so the
 * same model gives the same sheet.
 */
import type { Model } from '../catalogue/cars.ts'

/** The groups of a model's parameters: id, key of the parameter page, and title in the comparison. */
export const groups: [number, string, string][] = [
  [1, 'cheshen', '车身信息'],
  [2, 'dipan', '底盘参数'],
  [3, 'huoxiang', '货箱参数'],
  [4, 'sandian', '三电参数'],
  [5, 'qita', '其他配置'],
  [6, 'shouhou', '售后及其他'],
]

/**
 * Marks for fitted as standard, available as an extra, and not available; from picks among them.
 */
const standard = '●'
const extra = '○'
const none = '-'

/** Everything that is known of a model, by group, in the order of its data sheet. What it can't have is left out. */
export function parametersOf(model: Model): [string, string][][] {
  const { kind, dimensionsLength: length, dimensionsWidth: width, dimensionsHeight: height, loadWeight } = model
  // The last digit of the id serves as the trim level: 1203 gives 3. Level 0 is the barest and
  // shows a dash for some values.
  const trim = model.carID % 10
  const isVan = kind.includes('van')
  const isHeavy = kind === 'heavytruck'
  const isCold = kind === 'reefer'
  // Own weight estimated from the load and rounded to 5 kg. A van that loads 1000 kg weighs 1000 *
  // 1.25 = 1250, and its total below is 1250 + 1000 + 130 = 2380.
  const own = Math.round((loadWeight * (isVan ? 1.25 : isHeavy ? 0.42 : 1.35)) / 5) * 5
  // An extra at exactly the given level, standard above it, a dash below. With from(1), level 0
  // gets the dash, 1 the extra and 2 the standard mark.
  const from = (least: number) => (trim > least ? standard : trim === least ? extra : none)
  // The six lists stand in the order of groups, so the first belongs to id 1; reorder both
  // together. Rows that don't apply to a kind are left out: the lowest temperature appears for
  // reefers, the tail lift for anything but vans, battery swapping for heavy trucks. A row's
  // position therefore differs between models, and a comparison has to match rows by label.
  return [
    [
      ['长×宽×高(mm)', `${length}×${width}×${height}`],
      ['轴距(mm)', String(Math.round((length * (isVan ? 0.62 : 0.56)) / 10) * 10)],
      ['整备质量(kg)', String(own)],
      ['总质量(kg)', String(own + loadWeight + 130)],
      ['额定载质量(kg)', String(loadWeight)],
      ['准乘人数(人)', isVan && trim % 2 ? '2/5' : isHeavy ? '2' : '2/3'],
      ['最高车速(km/h)', isHeavy ? '89' : isVan ? '100' : '90'],
      ['最大爬坡度(%)', trim ? String(20 + trim * 2) : none],
    ],
    [
      ['驱动形式', isHeavy ? '6×4' : isVan && length < 4300 ? '前置前驱' : '后置后驱'],
      ['前悬架', isVan ? '麦弗逊独立悬架' : '少片钢板弹簧'],
      ['后悬架', isHeavy ? '空气悬架' : '钢板弹簧非独立悬架'],
      ['制动方式', isVan ? '前盘后鼓' : isHeavy ? '气压盘式' : '前后盘式'],
      ['转向助力', '电动助力(EPS)'],
      ['轮胎规格', isHeavy ? '12R22.5' : isVan ? '185/65R15LT' : '7.00R16LT'],
      ['轮胎数(个)', isHeavy ? '10' : isVan ? '4' : '6'],
    ],
    [
      ['货厢容积(m³)', String(model.volume)],
      [
        '货厢内尺寸(mm)',
        isVan
          ? `${Math.round(length * 0.056) * 10}×${width - 220}×${height - 660}`
          : `${Math.round(length * 0.069) * 10}×${width - 90}×${height - 1080}`,
      ],
      ['货厢形式', isCold ? '聚氨酯保温厢' : isVan ? '全承载封闭式' : '厢式'],
      ['侧门数(个)', isVan ? String(1 + (trim > 1 ? 1 : 0)) : '0'],
      ['尾门形式', isVan ? (trim ? '上掀式' : '对开式') : '对开式270°'],
      ...(isCold ? ([['最低制冷温度(℃)', '-18']] as [string, string][]) : []),
      ...(isVan ? [] : ([['液压尾板', from(2)]] as [string, string][])),
    ],
    [
      ['电池类型', '磷酸铁锂'],
      ['电池能量(kWh)', String(model.capacity)],
      ['纯电续航CLTC(km)', String(model.avgMileage)],
      ['快充时间20%-80%(h)', String(model.chargingTime)],
      ['电机类型', '永磁同步'],
      ['最大功率(kW)', String(model.powerrating)],
      ['最大扭矩(N·m)', String(Math.round(model.powerrating * (isHeavy ? 5.2 : 3.1)))],
      ...(isHeavy ? ([['换电', trim % 2 ? standard : extra]] as [string, string][]) : []),
      ['对外放电', from(1)],
    ],
    [
      ['ABS防抱死', standard],
      ['ESC车身稳定', from(1)],
      ['倒车影像', from(0)],
      ['空调', standard],
      ['中控屏(英寸)', trim ? String(7 + trim * 1.5) : none],
      ['座椅加热', from(2)],
      ['车联网终端', standard],
    ],
    [
      ['整车质保', '3年或10万公里'],
      ['三电质保', isHeavy ? '5年或50万公里' : '8年或40万公里'],
      ['首次保养(km)', '5000'],
      ['保养间隔(km)', '10000'],
      ['免费保养次数(次)', String(trim)],
    ],
  ]
}
