import type { PromoteTask } from '$ajax/my'

/** How often each task is to be done, by its `taskId`; any other brings its own `num`, or has no end. */
const targets: Record<number, number> = { 1: 1, 2: 2, 3: 5, 4: 1, 5: 20, 6: 2, 8: 1, 9: 1, 10: 1 }

export const isDone = ({ taskId, completion = 0, num }: PromoteTask): boolean =>
  completion >= (targets[taskId] ?? num ?? Infinity)
