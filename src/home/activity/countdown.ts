import { computed, ref } from 'vue'
import { usePage } from '@/runtime'

const two = (count: number) => String(count).padStart(2, '0')

/** Hours, minutes and seconds until a time, undefined once it has come. Read off the clock: ticks stop while the phone
 *  sleeps. */
export function useCountdown(until: () => Date | undefined) {
  const now = ref(Date.now())
  const left = computed(() => {
    const end = until()
    return end && Math.floor((end.getTime() - now.value) / 1000)
  })
  const stop = usePage().every(1000, () => {
    now.value = Date.now()
    if (left.value !== undefined && left.value <= 0) stop()
  })
  return computed(() => {
    if (left.value === undefined) return ['--', '--', '--']
    if (left.value <= 0) return undefined
    return [left.value / 3600, (left.value / 60) % 60, left.value % 60].map(part => two(Math.floor(part)))
  })
}
