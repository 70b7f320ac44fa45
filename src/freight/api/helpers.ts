/*
 * Counts calendar days on the local clock and measures great-circle distances between points given
 * in degrees.
 */
import { format } from '@/utils/dates'

/** "2025-01-01": so many days from today. */
export function GetDateStr(days: number): string {
  const now = new Date()
  // Date carries a day outside the month over: 30 December + 2 is day 32, so 1 January.
  return format(new Date(now.getFullYear(), now.getMonth(), now.getDate() + days), 'yyyy-MM-dd')
}

const radians = (degrees: number) => (degrees * Math.PI) / 180

/** Kilometres as the crow flies, with four decimals. */
export function getDistance(lat1: number, lng1: number, lat2: number, lng2: number): number {
  const [a1, a2, b] = [lat1, lat2, lng1 - lng2].map(radians) as [number, number, number]
  // Haversine: equal points give exactly 0.
  const arc = Math.sin((a1 - a2) / 2) ** 2 + Math.cos(a1) * Math.cos(a2) * Math.sin(b / 2) ** 2
  return Math.round(2 * Math.asin(Math.sqrt(arc)) * 6378.137 * 10_000) / 10_000
}
