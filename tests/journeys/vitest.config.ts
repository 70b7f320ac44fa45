import { defineConfig } from 'vitest/config'

/** Several journeys run at once, each with its own world. All look at one build. */
export default defineConfig({
  test: {
    include: ['tests/journeys/**/*.test.ts'],
    globalSetup: 'tests/journeys/setup.ts',
    isolate: false,
    maxWorkers: '100%',
    testTimeout: 180_000, // a busy computer is no failure
  },
})
