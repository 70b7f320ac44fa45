/*
 * Lists two timings of the rewards centre, told apart by the reply and the element.
 */
import type { Measure } from '../bench.ts'

/**
 * Spread into both entries.
 */
const centre = { user: 1001, at: 'perplePromotion/pages/luckyDraw/luckyDraw', within: 100 }

export default [
  { name: 'the week of check-ins', ...centre, reply: 'GetSinginkInfo', shows: '.check-in li' },
  { name: 'the tasks of the rewards centre, after its last reply', ...centre, reply: '/api/', shows: '.tasks .task' },
] satisfies Measure[]
