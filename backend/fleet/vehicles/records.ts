/*
 * Seeds the record collections of the vehicles: certificates, policies, inspections, repairs,
 * accidents, disposals, recoveries and violations. Most values are computed from the vehicle id
 * and from days relative to today, so some papers are about to end whenever a world is created.
 * Vehicle 1 gets the extra rows, while inUse keeps departed and new vehicles out of the
 * collections built from it. Rows are numbered from 1 in the order they are generated, so
 * reordering the seeds changes their ids.
 */
import type {
  Accident,
  Certificate,
  Disposal,
  Inspection,
  Policy,
  Recovery,
  RepairItem,
  RepairOrder,
  Violation,
} from '../../../src/qm/api/vehicleRecords.ts'
import { picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { dayFromNow } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { CARS, cars, stored, type Car } from './cars.ts'
import { leaseOf } from '../contracts/leases.ts'

/** A record names its vehicle by id. Plate, company and model are read from the vehicle when it is shown. */
type Of<Row, Named extends keyof Row = never> = Omit<
  Row,
  'companyId' | 'carNumber' | 'carId' | 'brandName' | 'modelName' | Named
> & { id: number; carId: number }

/** "2025-03-01", so many days from today */

/** Vehicle 1 has lived through everything. 50 to 55 have left the fleet; the last is new. */
const FULL = 1
/**
 * The order matters: disposals pairs these ids by position with its own lists of six values.
 */
const LEFT = [50, 51, 52, 53, 54, 55]
/** Who adds a vehicle before anybody has looked at these records finds none of it either. */
const isNew = ({ id }: Car) => id >= CARS
/**
 * Leaves out the last seeded vehicle and whatever was added after it, as well as the departed
 * ones. Without the first condition, a vehicle added before a collection is filled would get
 * made-up papers.
 */
const inUse = (world: World) => world.rows(cars).filter(car => !isNew(car) && !LEFT.includes(car.id))

/**
 * The row is spread after the id, so a row that brought its own id would keep it.
 */
const number = <Row extends object>(rows: Row[]): (Row & { id: number })[] =>
  rows.map((row, index) => ({ id: index + 1, ...row }))
const photo = (name: 'night' | 'road', id: string) => stored(picture.scene(name, id))
const paper = (title: string, id: number) => stored(picture.paper(title, id))
export const PDF = 'uploads/pdf/保险条款.pdf'

/**
 * The end day lies 120 to 1019 days ahead. For vehicle 1 and type 1 it is 120 + (53 + 200) % 900 =
 * 373 days.
 */
export const certificates = collection<Of<Certificate>>('id', world =>
  number(
    inUse(world).flatMap(car => {
      // Type 5 exists for vehicle 1 alone, and it is the one with a remark and the PDF as
      // appendix.
      const kinds = car.id === FULL ? [1, 2, 5] : [1, 2]
      return kinds.map(photoType => ({
        carId: car.id,
        photoType,
        photoCode: photoType === 1 ? `4403${100_000_000 + car.id * 7919}` : `粤交运管${440_000_000 + car.id * 7877}`,
        startTime: car.createTime.slice(0, 10),
        endTime: dayFromNow(120 + ((car.id * 53 + photoType * 200) % 900)),
        remark: photoType === 5 ? '限行时段 7:00-9:00、17:30-19:30 不得进入市中心' : '',
        remarkImg: '',
        photoPositive: paper({ 1: '行驶证', 2: '道路运输证' }[photoType] ?? '通行证', car.id),
        photoVerso: photoType === 1 ? paper('行驶证副页', car.id) : '',
        appendix: photoType === 5 ? PDF : '',
      }))
    }),
  ),
)

/** Days until the cover or the inspection of these vehicles ends; that of the others ends later. */
const insuredFor: Record<number, number> = { 2: -7, 3: 0, 4: 12, 5: 40, 14: 3, 19: 21, 23: 27, 27: -2, 31: 16, 37: 8 }
/**
 * Keys are vehicle ids. Vehicle 6 lapsed a week ago, 7 ends today and 33 in 29 days, all within
 * the 30 days of the due list; vehicle 9 with 40 days stays outside it.
 */
const checkedFor: Record<number, number> = { 6: -7, 7: 0, 8: 12, 9: 40, 11: -1, 16: 5, 21: 18, 29: 25, 33: 29, 38: 10 }
const insurers = ['平安财险', '人保财险', '太平洋财险', '国寿财险']

export const policies = collection<Of<Policy>>('id', world =>
  number(
    inUse(world).flatMap(car => {
      // Vehicles without an entry get 45 to 334 days, beyond the 30-day window, so the table above
      // alone decides which are due. Vehicle 10 gets 45 + 470 % 290 = 225.
      const left = insuredFor[car.id] ?? 45 + ((car.id * 47) % 290)
      // `days` is when the cover ends, counted from today; it starts 364 days earlier and is paid
      // two days before that. The 7 added to the number when days is below -30 tells last year's
      // policy from the current one of the same type, while a policy lapsed by a few days keeps
      // the plain number.
      const policy = (insureType: number, days: number) => ({
        carId: car.id,
        insureType,
        insureName: insurers[car.id % 4]!,
        insureNo: `PDZA${20_250_000_000 + car.id * 997 + insureType * 31 + (days < -30 ? 7 : 0)}`,
        insureAmount: insureType === 1 ? 1100 : 4860.5 + ((car.id * 130) % 2400),
        binsureName: '鹏程绿运车队',
        insureStartTime: dayFromNow(days - 364),
        insureEndTime: dayFromNow(days),
        payObject: insureType === 3 ? 2 : 1,
        payTime: dayFromNow(days - 366),
        remark: '',
        remarkImg: car.id === FULL && insureType === 2 ? PDF : '',
        pictures: insureType === 1 ? paper('交强险保单', car.id) : '',
        annex: insureType === 2 ? paper('商业险保单', car.id) : '',
      })
      // The second policy ends at least 33 days ahead, so a vehicle that is due has one due row,
      // not two. Vehicle 4 ends in 12 days with type 1 and in 33 + 4 = 37 with type 2.
      const now = [policy(1, left), policy(2, Math.max(left, 33) + (car.id % 5))]
      // Vehicle 1 also gets a third type and last year's pair. Its left is 45 + 47 = 92, so that
      // pair ended 273 days ago.
      return car.id === FULL ? [...now, policy(3, 200), policy(1, left - 365), policy(2, left - 365)] : now
    }),
  ),
)

export const inspections = collection<Of<Inspection>>('id', world =>
  number(
    inUse(world).flatMap(car => {
      // As with the policies, vehicles without an entry land outside the window, at 50 to 349
      // days.
      const left = checkedFor[car.id] ?? 50 + ((car.id * 61) % 300)
      // Vehicle 1 has two inspections a year apart that join up: the older one names as its next
      // day the very day the newer took place. With left at 50 + 61 = 111, that is 254 days ago.
      return (car.id === FULL ? [0, 365] : [0]).map(ago => ({
        carId: car.id,
        checkTime: dayFromNow(left - 365 - ago),
        chackAmount: 280 + (car.id % 4) * 30,
        operator: ['吴海波', '蔡小明', '曾宪荣'][car.id % 3]!,
        nextCheckTime: dayFromNow(left - ago),
        remark: ago ? '制动不平衡，复检一次后通过' : '',
        remarkImg: car.id === FULL ? paper('检验报告', 1 + ago) : '',
      }))
    }),
  ),
)

/**
 * running and done refer to these by position, so a new job belongs at the end. An item type
 * without a name in the repairs below, such as 9, is shown as 其他.
 */
const jobs: [reason: string, work: string, items: [type: number, name: string, count: number, amount: number][]][] = [
  [
    '2万公里保养',
    '更换减速器油、空调滤芯，检查底盘',
    [
      [1, '减速器油', 2, 260],
      [1, '空调滤芯', 1, 85.5],
    ],
  ],
  [
    '右前轮胎磨损严重',
    '更换右前、左前轮胎并做四轮定位',
    [
      [2, '轮胎 195R14C', 2, 860],
      [2, '四轮定位', 1, 180],
    ],
  ],
  ['刹车异响', '更换前制动片', [[3, '前制动片', 1, 320]]],
  [
    '充电跳枪',
    '更换慢充口，清理插座触点',
    [
      [4, '慢充口总成', 1, 680],
      [9, '工时', 2, 200],
    ],
  ],
  ['倒车剐蹭', '右后门钣金喷漆', [[6, '右后门钣金喷漆', 1, 750]]],
]
/** the vehicle, days ago, what was done; these are still in the workshop */
const running = [
  [1, 1, 1],
  [12, 2, 3],
  [20, 4, 4],
  [36, 3, 2],
  [41, 6, 3],
] as const
/**
 * Same columns as running: [1, 45, 3] is vehicle 1, 45 days ago, with the job at index 3. These
 * rows get status '2'.
 */
const done = [
  [1, 120, 0],
  [1, 45, 3],
  [3, 30, 2],
  [9, 62, 0],
  [15, 18, 1],
  [22, 75, 4],
  [28, 11, 0],
  [39, 52, 1],
] as const
const workshops = ['周记新能源维修', '宝安东风服务站', '白云新能源汽修']

/**
 * Rows hold no fleetId and no upholdAmount; prices are kept in the item lines.
 */
export type RepairRow = Omit<Of<RepairOrder>, 'fleetId' | 'upholdAmount'>
/**
 * running comes first, so orders 1 to 5 have status '1' and 6 to 13 have status '2'.
 */
export const repairs = collection<RepairRow>('id', world =>
  number(
    [...running.map(row => [...row, '1'] as const), ...done.map(row => [...row, '2'] as const)].map(
      ([carId, ago, job, status]) => {
        const [upholdReason, remark, items] = jobs[job]!
        // The vehicle must exist, as its mileage is read below; a carId outside the seeded
        // vehicles would throw here.
        const car = world.find(cars, carId)!
        // The driver is the one leaseOf gives when the rows are filled, however old the repair, or
        // 0 and an empty name without a lease. Mileage is reckoned back at 90 km a day and stops
        // at 0: 120 days ago means 10,800 km less. Item ids combine vehicle, days and position, so
        // vehicle 1 at 120 days has 2200 and 2201.
        return {
          carId,
          driverId: leaseOf(world, carId)?.driverId ?? 0,
          fullName: leaseOf(world, carId)?.fullName ?? '',
          upholdFactory: workshops[carId % 3]!,
          upholdFleet: '机电一组',
          codeNo: `WB${dayFromNow(-ago).replaceAll('-', '')}${String(carId).padStart(3, '0')}`,
          thisKm: Math.max(0, car.mileagekm - ago * 90),
          repairTime: dayFromNow(-ago),
          upholdReason,
          upholdDay: 1 + (carId % 4),
          remark,
          remarkImg: carId === FULL ? photo('night', `repair${ago}`) : '',
          status,
          itemList: items.map(([itemType, itemName, workHours, paidPrice], index): RepairItem => ({
            id: carId * 1000 + ago * 10 + index,
            itemType,
            itemTypeName: { 1: '常规保养', 2: '轮胎', 3: '制动系统', 4: '三电系统', 6: '钣金喷漆' }[itemType] ?? '其他',
            itemName,
            workHours,
            paidPrice,
          })),
        }
      },
    ),
  ),
)

/**
 * Much follows from a few columns. With caseStatus 0 the report fields stay empty, and a payment
 * day, 20 days after the accident, exists for status 4 alone. The receivable amount is a fifth of
 * the loss, rounded, or 0 when accidentDuty is 4: 5400.8 gives 1080.
 */
export const accidents = collection<Of<Accident>>('id', world =>
  number(
    (
      [
        [1, 12, 2, 3200, 2, '宝安大道与创业路口', '对方变道剐蹭左前门，保险已查勘，等待定损'],
        [1, 210, 1, 860, 4, '华南城2号仓卸货区', '倒车碰到立柱，后保险杠更换完毕'],
        [8, 5, 2, 5400.8, 1, '机荷高速荷坳段', '追尾前车，双方协商走保险'],
        [17, 33, 4, 0, 4, '广园快速天河段', '被后车追尾，对方全责'],
        [24, 2, 3, 1500, 0, '南沙港区3号闸口', ''],
        [40, 64, 5, 2300, 3, '东莞厚街家具大道', '雨天侧滑，与货车剐蹭'],
      ] as const
    ).map(([carId, ago, accidentDuty, lossAmount, caseStatus, accidentAddress, accidentDescribe]) => ({
      carId,
      driverId: leaseOf(world, carId)?.driverId ?? 0,
      fullName: leaseOf(world, carId)?.fullName ?? '',
      accidentType: accidentDuty === 2 ? 1 : 2,
      accidentDuty,
      payMethod: lossAmount > 2000 ? 3 : lossAmount ? 2 : 0,
      caseStatus,
      bedangerTime: dayFromNow(-ago),
      reportCode: caseStatus ? `BA${dayFromNow(-ago).replaceAll('-', '')}${carId}` : '',
      reportPhone: caseStatus ? '95511' : '',
      reportTime: caseStatus ? dayFromNow(-ago) : '',
      lossAmount,
      receivableAmount: accidentDuty === 4 ? 0 : Math.round(lossAmount * 0.2),
      payTime: caseStatus === 4 ? dayFromNow(20 - ago) : '',
      mileage: Math.max(0, world.find(cars, carId)!.mileagekm - ago * 90),
      accidentAddress,
      accidentDescribe,
      remarkImg: carId === FULL ? photo('road', `accident${ago}`) : '',
    })),
  ),
)

/**
 * Position in LEFT picks the values and spaces the days 37 apart: vehicle 50 was handled 20 days
 * ago, vehicle 55 205 days ago. A longer LEFT needs longer lists here, since the `!` hides an
 * undefined from the type checker.
 */
export const disposals = collection<Of<Disposal>>('id', () =>
  number(
    LEFT.map((carId, index) => ({
      carId,
      handleType: [1, 1, 5, 2, 3, 2][index]!,
      handleName: ['吴海波', '曾宪荣'][index % 2]!,
      handleTime: dayFromNow(-20 - index * 37),
      handleCarphoto: index !== 4,
      remark: ['以12.6万元售予个体客户', '', '过户至顺联物流有限公司', '电池衰减严重，整车报废', '', ''][index]!,
      remarkImg: '',
    })),
  ),
)

/**
 * This row type names its vehicle a second time as car_id and carnumber, so both are left out of
 * what is stored too.
 */
export const recoveries = collection<Of<Recovery, 'car_id' | 'carnumber'>>('id', () =>
  number(
    (
      [
        [1, 260, 1, '08:40:00', '深圳市龙华区民治街道停车场', '上一位客户拖欠两期租金'],
        [1, 400, 2, '16:05:00', '深圳市宝安区福永物流园', '合同到期未按时还车'],
        [35, 9, 1, '21:30:00', '东莞市虎门镇连升路', ''],
        [42, 31, 5, '06:15:00', '广州市白云区石井大道', '客户失联，凭GPS定位找到车辆'],
      ] as const
    ).map(([carId, ago, reason, time, address, remark]) => ({
      carId,
      reason,
      trailerTims: `${dayFromNow(-ago)} ${time}`,
      address,
      people: ['蔡小明', '阮绍祥'][carId % 2]!,
      img: carId === FULL ? photo('night', `trailer${ago}`) : '',
      remark,
    })),
  ),
)

/**
 * Columns are reason, money, degree and address, destructured in that order below.
 */
const offences = [
  ['机动车违反禁止标线指示', 200, 3, '深南大道科技园路口'],
  ['违反规定停放车辆', 200, 0, '宝安区新安街道建安一路'],
  ['货车违反限行规定', 300, 3, '北环大道香蜜湖立交'],
  ['超过规定时速10%以上未达20%', 150, 0, '广深沿江高速前海段'],
  ['不按规定车道行驶', 200, 3, '广州大道南洛溪桥'],
] as const

/**
 * Vehicle 1 gets four violations. The others chosen have ids such as 2, 6 and 10, which are even,
 * so 1 + id % 2 gives them one each.
 */
export const violations = collection<Of<Violation>>('id', world =>
  number(
    inUse(world)
      .filter(({ id }) => id === FULL || id % 4 === 2)
      .flatMap(car =>
        Array.from({ length: car.id === FULL ? 4 : 1 + (car.id % 2) }, (_, index) => {
          // Each row has a generator with its own key of vehicle and index. The draws happen in
          // sequence, so a draw inserted before the others would shift the values after it.
          const chance = random(`violation${car.id}${index}`)
          const [reason, money, degree, address] = chance.pick(offences)
          // Each further index lies 45 days deeper in the past. The first stays within 40 days and
          // has isCL '0', the second has '1' if it is over 60 days old, and later ones have '1'
          // regardless.
          const ago = chance.whole(3, 40) + index * 45
          return {
            carId: car.id,
            violationTime: `${dayFromNow(-ago)} ${String(chance.whole(7, 21)).padStart(2, '0')}:${chance.whole(10, 59)}:00`,
            degree,
            reason,
            address,
            money,
            isCL: index > 1 || ago > 60 ? '1' : '0',
            isJk: '1',
          }
        }),
      ),
  ),
)
