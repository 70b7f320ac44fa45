import { afterEach } from 'vitest'
import { shiftClock } from './clock'

/* The made-up world is full of what is due this week and was earned this month, and on another day it is something else. All
 * but the journeys look at it on this one. */
const day = new Date(2026, 11, 25, 12).getTime()
const isThere = () => Math.abs(Date.now() - day) < 43_200_000
const goThere = () => void (isThere() || shiftClock(day - Date.now()))

goThere()
afterEach(goThere) // whoever gives the clock back may give back the computer's own
