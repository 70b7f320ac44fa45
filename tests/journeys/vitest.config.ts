import { defineConfig } from 'vitest/config'

/** Several journeys run at once, each with its own world, in one browser that looks at one build. */
export default defineConfig({
  test: {
    include: ['tests/journeys/**/*.test.ts'],
    globalSetup: 'tests/journeys/setup.ts',
    isolate: false,
    maxWorkers: '50%',
    testTimeout: 180_000, // a busy computer is no failure
  },
})
