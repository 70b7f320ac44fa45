import { must } from '../replies.ts'
import { moment } from './asked.ts'

/**
 * Sums, names and numbers that a body tells though they follow from the rest. A real backend keeps them as they come, so a
 * wrong one is refused here. They may be missing, and a text may be empty.
 */
export function mustTell<Body extends object>(body: Body, truth: { [Name in keyof Body]?: unknown }): void {
  for (const [name, is] of Object.entries(truth)) {
    const told = body[name as keyof Body] as unknown
    const isTrue =
      typeof is === 'number'
        ? told !== null && told !== '' && Number(told) === is
        : told === '' || moment(told) === moment(is)
    must(told === undefined || isTrue, `参数错误：${name}`)
  }
}
