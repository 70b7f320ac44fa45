import { Decimal } from 'decimal.js'

/** How a wireless device reports, as it is typed. Mode 1 tracks: every `interval` minutes for `continuousTime` hours. Mode 2
 *  wakes at `time` and then every `interval` hours. */
export interface Reporting {
  model: string
  interval: string
  continuousTime: string
  time: string
}
export const blank = (): Reporting => ({ model: '2', interval: '', continuousTime: '', time: '' })

const TRACKING = '1'
/** Two decimals are enough to get the same whole seconds or minutes back. */
const sixtieth = (text: string) => new Decimal(text).div(60).toDecimalPlaces(2).toString()
const sixtyfold = (value: string) => new Decimal(value).times(60).round().toString()
const isNumber = (text: string) => /^\d+$/.test(text)

/** A stored command: "…,1,300,120#" or "…,2,08:30,24#". Anything else tells nothing. */
export function readReporting(command: string | null | undefined): Reporting {
  const [, model = '', first = '', last = '', more] = (command ?? '').split(',')
  const form = blank()
  if (!last.endsWith('#') || more !== undefined) return form
  const second = last.slice(0, -1)
  if (Number(model) === 1)
    return isNumber(first) && isNumber(second)
      ? { ...form, model: TRACKING, interval: sixtieth(first), continuousTime: sixtieth(second) }
      : { ...form, model: TRACKING }
  return Number(model) === 2 ? { ...form, time: first, interval: second } : form
}

/** What is sent, or what the user has to mend first. */
export function writeReporting(form: Reporting): { model: number; modeValue: string } | string {
  // What follows a number counts as its unit: "12分".
  const numberIn = (text: string) => /^\s*([+-]?\d+(?:\.\d+)?)/.exec(text)?.[1] ?? ''
  const isOff = (value: string, most: number) => Number(value) < 1 || Number(value) > most
  const [interval, duration] = [numberIn(form.interval), numberIn(form.continuousTime)]
  const isTracking = form.model === TRACKING
  if (!isTracking && !form.time) return '请选择唤醒时间'
  if (!form.interval.trim()) return '请输入上报频率'
  if (!interval) return '请输入正确的数字'
  if (!isTracking) {
    if (isOff(interval, 1440)) return '上报频率在1-1440小时之间'
    return Number.isInteger(Number(interval))
      ? { model: 2, modeValue: `${form.time},${Number(interval)}` }
      : '请输入正确的数字，上报频率须为整小时'
  }
  if (isOff(interval, 720)) return '上报频率在1-720分钟之间'
  if (!form.continuousTime.trim()) return '请输入持续时长'
  if (!duration) return '请输入正确的数字'
  if (isOff(duration, 1440)) return '上报频率在1-1440小时之间'
  return { model: 1, modeValue: `${sixtyfold(interval)},${sixtyfold(duration)}` }
}
