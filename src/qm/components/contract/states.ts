import type { Tone } from '@/utils/states'

/** How a contract's state is drawn: what runs stands out. */
export const contractTones: Record<number, Tone> = { [-1]: 'grey', 0: 'orange', 1: 'blue', 2: 'grey', 3: 'orange' }
