import { expect, test } from 'vitest'
import { playerAttributes } from './clean'

// What the cleaning leaves of a body is tested in a real browser: tests/journeys/reading.test.ts

test.each([
  ['https://v.example/txp/iframe/player.html?vid=1', 'https://v.example/iframe/player.html?vid=1'],
  ['//v.example/player.html', 'https://v.example/player.html'],
  ['javascript:alert(1)', undefined],
  ['', undefined],
  [undefined, undefined],
])('the player at %s plays from %s', (address, src) => expect(playerAttributes(address)?.src).toBe(src))

test('a player of our own origin gets none, so that it can not reach the app', () => {
  expect(playerAttributes('https://v.example/player.html')?.sandbox).toContain('allow-same-origin')
  expect(playerAttributes(`${location.origin}/player.html`)?.sandbox).not.toContain('allow-same-origin')
})
