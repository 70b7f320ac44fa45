/*
 * Finds a sign for each service of a repair shop: one borrowed from the stations' services, or one
 * drawn here. `signOf` gives the path under which a sign is asked for, and `serviceSigns` pairs
 * those same paths with the drawings to be served, so the two can't drift apart.
 */
import { line } from '../../pictures/svg.ts'
import { services as stationServices, tile } from '../stations/services.ts'

const stroke = (d: string) => line(d, '#fff', 5)
/** what stations do, too: their sign will do */
const shared: Record<string, string> = { 三电检测: '三电系统检测', 轮胎更换: '胎压检测与补气', 刹车保养: '刹车片检查' }
/** colours, and a white sign on a field of 96 */
const own: Record<string, [string, string, string]> = {
  电池均衡: ['#7a55e6', '#b79cff', 'M24 70V44h12v26zM42 70V30h12v40zM60 70V50h12v20z'],
  电机维修: ['#4a7bf0', '#7fb2ff', 'M26 34h36v30H26zM62 44h10v10H62M34 34v-8h20v8M36 44v10M44 44v10M52 44v10'],
  充电故障: ['#2f9e74', '#86dcae', 'M38 22v12M58 22v12M32 34h32v12q0 14-16 14T32 46zM48 60v14'],
  空调冷媒: ['#19a6c9', '#74dcec', 'M48 22v52M25 35l46 26M25 61l46-26M40 26l8 8 8-8M40 70l8-8 8 8'],
  冷机维修: ['#3d5a9e', '#8fa9e0', 'M22 32h52v32H22zM22 42h52M32 52v4M44 52v4M56 52v4M34 64v8M62 64v8'],
  货厢修复: ['#c2573a', '#f5ab7c', 'M22 34l26-12 26 12v28L48 74 22 62zM22 34l26 12 26-12M48 46v28'],
  钣金喷漆: ['#d8453c', '#ff9a86', 'M40 38h18v36H40zM44 38v-8h10v8M28 24v0M28 34v0M20 29v0M34 29h10'],
  道路救援: ['#e07b28', '#ffc37a', 'M22 64V50h14l6-12h12M22 64h50V52H42M54 38l16-12v14M32 68v0M62 68v0'],
  年检代办: ['#0f8a8a', '#7fd6d0', 'M30 24h36v48H30zM38 36h20M38 46h12M40 60l6 6 12-14'],
}

/** The sign of each thing that repair shops do. */
export const signOf = (service: string): string =>
  stationServices.find(({ name }) => name === shared[service])?.coverImg ??
  `/main_image/maintain/service-${Object.keys(own).indexOf(service)}.png`
/**
 * The number in a path is the place of the service in `own`: 电池均衡 is service-0, 电机维修 service-1. A
 * new service needs an entry in `shared` or `own`, as a name in neither gets index -1 and a path
 * without a drawing.
 */
export const serviceSigns = Object.entries(own).map(
  ([service, [from, to, sign]]) => [signOf(service), tile([from, to], stroke(sign))] as const,
)
