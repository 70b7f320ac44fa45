/*
 * Turns an event's stored text into a list of paths, empty when there is none, and its days.
 */
import { getTowCatTime2 } from '@/utils/dates'

type Text = string | null | undefined

/** stored paths, joined by "," */
export const pathsIn = (text: Text): string[] => (text ?? '').split(',').filter(Boolean)

/** "2024-05-07至2024-05-08" */
export const daysOf = ({ starTime, endTime }: { starTime?: Text; endTime?: Text }): string =>
  `${getTowCatTime2(starTime)}至${getTowCatTime2(endTime)}`
