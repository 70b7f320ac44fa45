import { defineConfig } from 'vitest/config'
import { PATIENCE } from '../clock.ts'

/** Several journeys run at once, each with its own world. All look at one build. */
export default defineConfig({
  test: {
    include: ['tests/journeys/**/*.test.ts'],
    globalSetup: 'tests/journeys/setup.ts',
    isolate: false,
    maxWorkers: '100%',
    expect: { poll: { timeout: PATIENCE } },
    testTimeout: 10 * PATIENCE,
  },
})
