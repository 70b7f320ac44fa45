// Makes the projects of which Android Studio and Xcode make the packages.
import { runnerImport } from 'vite'

const { module } = await runnerImport('./scripts/phone.ts')
try {
  await module.makePhoneProjects(process.argv.includes('--seen'))
} catch (error) {
  console.error(error.message)
  process.exitCode = 1
}
