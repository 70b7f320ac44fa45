import { timeText } from '../../time.ts'
import { collection, type World } from '../../world.ts'

/** Who rents a vehicle now, and on what terms. */
export interface Lease {
  contractId: number
  carId: number
  /** dictionary `ContractInfoType` */
  type: number
  driverId: number
  fullName: string
  /** a month */
  amount: number
  startTime: string
  endTime: string
}

const names =
  '黄建军 马俊杰 王磊 陈国栋 孙立国 高建平 罗铁柱 梁文杰 彭浩 余海波 蔡辉 田甜 魏长青 薛凯 冯国栋 袁野 唐亮 蒋川 潘建华 许诺 曾彪 韩冬 苏福全 沈佳怡 叶婷婷 宋一鸣 秦宝山 邓成 胡鹏 徐子豪 周伟 谢玉珍 吴文斌 赵卫东'.split(
    ' ',
  )
const day = (days: number) => timeText(new Date(Date.now() + days * 86_400_000)).slice(0, 10)

export const leases = collection<Lease>('contractId', () =>
  names.map((fullName, index) => ({
    contractId: index + 1,
    carId: index + 1,
    type: [1, 1, 2, 1, 3][index % 5]!,
    driverId: index + 1,
    fullName,
    amount: 1800 + ((index * 350) % 4200),
    startTime: day(-30 - index * 9),
    endTime: day([128, -4, 0, 9, 26][index] ?? 45 + index * 11),
  })),
)

export const leaseOf = ({ rows }: World, carId: number): Lease | undefined =>
  rows(leases).find(lease => lease.carId === carId)
