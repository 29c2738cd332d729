/*
 * Builds the app and a yardstick side by side for production, then hands the first command-line
 * argument to the benchmark.
 */
import { findBrowser, home, installPackages, run } from './prepare.mjs'
import { writeSettings } from './settings.mjs'

installPackages()
writeSettings()
process.env.CHROMIUM = findBrowser()
process.env.NODE_ENV = 'production'

const builds = await Promise.all([
  run('vite', ['build', '--outDir', '.bench/app', '--bypass-lock']),
  run('vite', ['build', '--config', 'bench/yardstick/vite.config.ts']),
])
for (const { ok, output } of builds) if (!ok) throw new Error(output)

/**
 * Loaded only now, because a static import would be resolved before installPackages has run.
 */
const { runnerImport } = await import('vite')
const { module } = await runnerImport(`${home}/bench/run.ts`)
await module.run(process.argv[2])
