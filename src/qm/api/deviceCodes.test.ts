import { expect, test } from 'vitest'
import { stateOf } from './deviceCodes'

const now = Date.now()
const heard = (ago: number, more = {}) => ({ systime: now - ago, gpstime: Math.floor(now / 1000) - 3661, ...more })

test.each([
  ['never heard', { deviceType: 1, speed: 30 }, 0, '未激活', '未激活'],
  ['wired, moving', heard(599_999, { deviceType: 1, speed: 36 }), 3, '行驶中', '行驶中 36km/h'],
  ['wired, silent for ten minutes', heard(600_000, { deviceType: 1, speed: 36 }), 2, '离线', '离线 10分0秒'],
  ['video, still', heard(1000, { deviceType: 2, speed: 0 }), 1, '静止', /^静止 1时1分$/],
  ['still, never knew where', heard(1000, { deviceType: 1, speed: 0, gpstime: 0 }), 1, '静止', '未移动'],
  ['wireless, just heard', heard(60_000, { deviceType: 0, speed: 20 }), 1, '休眠', '休眠 1分0秒'],
  ['wireless, silent for six days', heard(518_400_000, { deviceType: 0 }), 2, '离线', '离线 6天0时'],
  ['a type that is a text', heard(1000, { deviceType: '1', speed: 9 }), 2, '离线', '离线 1秒'],
  ['a phone whose clock is behind', heard(-5000, { deviceType: 0 }), 1, '休眠', '休眠 '],
])('%s', (_, device, state, short, long) => {
  expect(stateOf(device as object, now)).toEqual({ state, stateText: short })
  expect(stateOf(device as object, now, true).stateText).toMatch(long)
})
