import type Decimal from 'decimal.js'
import { ask } from '@/runtime'
import { decimal, multiply } from '@/utils/money'

/** What follows 万 in a field's unit. */
export type WanUnit = '元' | '公里'
type Typed = Decimal.Value | null | undefined

/** What was typed in 万, told in another way: "即58000元", "约5.8亿元". Nothing for no amount. */
export function inFull(typed: Typed, unit: WanUnit): string {
  const all = multiply(typed, 10_000)
  if (!all.gt(0)) return ''
  return all.lt(1e8) ? `即${all.toFixed()}${unit}` : `约${all.div(1e8).toDecimalPlaces(2).toFixed()}亿${unit}`
}

/** No truck costs or has driven more, in 万. */
const MOST: Record<WanUnit, number> = { 元: 500, 公里: 200 }

/** Whoever overlooks the 万 types 58000 for a truck of 5.8: they are asked before it goes on. */
export async function isMeant(label: string, typed: Typed, unit: WanUnit): Promise<boolean> {
  if (decimal(typed).lte(MOST[unit])) return true
  const texts = { title: '请核对数字', confirmText: '没有填错', cancelText: '返回修改' }
  return ask(`${label}填的是${typed}万${unit}，${inFull(typed, unit)}。`, texts)
}
