/*
 * Holds the lists an order is put together from: labour with its categories, extra charges,
 * service types, sources of business and insurers. Each is parsed from a compact text, and the ids
 * come from the position in it, so new entries belong at the end of a list. The calls at the
 * bottom hand these lists out, and just the labour list is filtered and paged.
 */
import type { AddProject, BusinessSource, Insurer, ServiceType } from '../../../src/maintenance/api/choices.ts'
import type { LabourCategory, LabourItem } from '../../../src/maintenance/api/catalogue.ts'
import { paged, status } from '../../replies.ts'
import { collection } from '../../world.ts'
import { desk } from '../desk.ts'

/** Labour by category: name, price, hours; "*" is done every day. */
const told = `常规保养：三电系统保养检查 180 1.5*|减速器油更换 120 0.8*|冷却液更换 160 1*|空调滤芯更换 40 0.3*|底盘螺栓紧固 80 0.5|整车年检前检查 200 1.5
三电系统：动力电池检测 260 1.5*|动力电池拆装 880 6|驱动电机更换 1200 8|电机控制器更换 560 3|车载充电机更换 420 2.5|高压线束检修 380 2.5|充电口更换 320 2|DC-DC更换 300 2
制动系统：前刹车片更换 120 1*|后刹车片更换 120 1*|刹车盘更换 220 1.8|制动液更换 100 0.8|真空助力泵更换 260 1.5|驻车制动调整 60 0.5
底盘悬挂：四轮定位 180 1*|减震器更换 240 2|钢板弹簧更换 360 3|转向拉杆球头更换 150 1|转向助力电机更换 420 3|半轴油封更换 200 1.5
轮胎：补胎 40 0.3*|轮胎更换 50 0.4*|动平衡 30 0.2|轮胎换位 80 0.6
空调系统：空调加氟 150 1|电动压缩机更换 460 3|PTC加热器更换 380 2.5|冷凝器清洗 120 1
电器灯光：低压蓄电池更换 50 0.3*|大灯总成更换 100 0.8|雨刮电机更换 110 0.8|车载终端检修 90 0.8|线路短路排查 200 2
钣金喷漆：前保险杠喷漆 400 4|车门钣金修复 500 5|货厢尾门校正 350 3|全车贴膜清除 300 3
货厢改装：尾板液压维修 480 3|货厢锁具更换 90 0.5|冷藏机组检修 600 4
洗车美容：普通洗车 35 0*|精洗 88 0*|货厢冲洗消毒 60 0*|内饰清洁 128 0`

interface Labour extends LabourItem {
  isOften: boolean
}
/**
 * The text before the full-width colon is the name, and the line's position from 1 the id, which
 * `labour` repeats as `categoryId`.
 */
export const labourCategories = collection<LabourCategory>('id', () =>
  told.split('\n').map((line, index) => ({ id: index + 1, manHourName: line.split('：')[0]! })),
)

/**
 * Ids run on across the categories from 101. The first category has six items, so 动力电池检测, the
 * first of the second, is 107 with `categoryId` 2. An item put in between would move all later
 * ids.
 */
export const labour = collection<Labour>('id', () =>
  told
    .split('\n')
    .flatMap((line, index) =>
      line
        .split('：')[1]!
        .split('|')
        .map(item => ({ item, categoryId: index + 1 })),
    )
    .map(({ item, categoryId }, index) => {
      // In "1.5*" `parseFloat` stops at the star and gives 1.5, where `Number` would give NaN. The
      // star is read separately for `isOften`.
      const [name = '', price, hours = ''] = item.split(' ')
      return {
        id: 101 + index,
        name,
        categoryId,
        unitprice: Number(price),
        hourcount: parseFloat(hours),
        isOften: hours.endsWith('*'),
      }
    }),
)

/**
 * Entries are parted by "|", their words by a space, and ids start at 1: "拖车费 300" becomes id 1
 * with number FJ001 and price 300.
 */
const listed = <Row>(text: string, make: (words: string[], id: number) => Row): Row[] =>
  text.split('|').map((line, index) => make(line.split(' '), index + 1))

/** What is charged besides labour and parts. */
export const addProjects = collection<AddProject>('id', () =>
  listed(
    '拖车费 300|上门服务费 100|检测费 80|代办年检 150|过路停车费 20|废油处理费 15|加急费 50|代步车租金 120',
    ([addProjectName = '', price], id) => ({
      id,
      addProjectName,
      addProjectNo: `FJ${String(id).padStart(3, '0')}`,
      salsePrice: Number(price),
    }),
  ),
)

/**
 * The id of 保险理赔, second in list 1 of `serviceTypes`. It has to follow if that list is reordered.
 */
export const INSURANCE_CLAIM = 2
/**
 * The id of 自费, second in list 2, whose ids are raised by 10 so that they don't overlap with those
 * of list 1.
 */
export const USUAL_FEE = 12
/** 1 why the car is here, 2 who pays for a line */
const serviceTypes: Record<string, ServiceType[]> = {
  1: listed('一般维修|保险理赔|常规保养|厂家索赔|返修|洗车美容', ([serviceName = ''], id) => ({ id, serviceName })),
  2: listed('保险|自费|索赔|内部|免费', ([serviceName = ''], id) => ({ id: id + 10, serviceName })),
}
export const businessSources = collection<BusinessSource>('id', () =>
  listed('到店客户|老客户介绍|车队协议|线上预约|道路救援|保险公司推送', ([businessName = ''], id) => ({
    id,
    businessName,
  })),
)
export const insurers = collection<Insurer>('id', () =>
  listed('安顺财险|华诚保险|粤海财险|众行保险', ([companyname = ''], id) => ({ id, companyname })),
)

export default desk(({ get, post }) => {
  post('/api/CommonApp/GetmanhourcategoryXlY', ({ rows }) => status.ok(rows(labourCategories)))

  post<{ categoryId?: number; isOften?: number }>('/api/CommonApp/QueryManhourinfoList', call => {
    const { categoryId, isOften } = call.body
    // `isOften` wins over a category sent with it. With neither, all labour is listed.
    const asked = (row: Labour) => (isOften ? row.isOften : !categoryId || row.categoryId === Number(categoryId))
    return paged(call, call.rows(labour).filter(asked))
  })

  post('/api/CommonApp/AddProjectDropList', ({ rows }) => status.ok(rows(addProjects)))
  post('/api/CommonApp/BusinessDropList', ({ rows }) => status.ok(rows(businessSources)))
  post('/api/CommonApp/InsurancecompanyDropList', ({ rows }) => status.ok(rows(insurers)))
  // A type other than 1 or 2 gets an empty list.
  get('/api/CommonApp/GetServiceTypeXl', ({ query }) => status.ok(serviceTypes[query.type!] ?? []))
})
