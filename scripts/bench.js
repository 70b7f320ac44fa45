// Loads the measurements the way Vite loads the local backend.
import { runnerImport } from 'vite'

const { module } = await runnerImport('./tests/bench.ts')
await module.bench(process.argv[2])
