import { fade, line, rect, svg } from './svg.ts'

const tones = {
  blue: ['#4c9bff', '#1668d6'],
  teal: ['#3fc8cf', '#0c8c9c'],
  amber: ['#ffc04d', '#f08a24'],
  green: ['#3fcf9b', '#0e9f6e'],
  red: ['#ff8a7a', '#e5484d'],
  violet: ['#9b8cff', '#5f55d6'],
} as const
export type Tone = keyof typeof tones

/** A small picture for a door that is tapped: a line drawing of 48 × 48 on a colour. */
export function tile(tone: Tone, drawing: string): string {
  const [from, to] = tones[tone]
  return svg(48, 48, fade('tone', from, to) + rect(0, 0, 48, 48, 'url(#tone)', 'rx="14"') + line(drawing, '#fff', 2.6))
}
