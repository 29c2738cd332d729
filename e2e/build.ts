import { execFile } from 'node:child_process'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import type { TestProject } from 'vitest/node'
import { writeSettings } from '../scripts/settings.mjs'

const home = join(import.meta.dirname, '..')
const vite = join(home, 'node_modules/.bin/vite')

export const build = (outDir: string, ...more: string[]) =>
  promisify(execFile)(vite, ['build', '--bypass-lock', '--emptyOutDir', '--outDir', outDir, ...more], {
    cwd: home,
    // Outside of the app, the demonstration has hosts of its own: for surveys, news, cards and a bank.
    env: {
      ...process.env,
      NODE_ENV: 'production',
      ALLOWED_HOSTS: 'http://*.localhost:*',
    },
  })

/** The walks lead through a build of their own, made afresh for each run, with the pages outside the app beside it. */
export default async function buildAll(project: TestProject): Promise<() => Promise<void>> {
  writeSettings()
  const folder = await mkdtemp(join(tmpdir(), 'walks-'))
  await build(folder)
  await build(join(folder, 'views_special'), '--config', 'views_special/vite.config.ts')
  project.provide('build', folder)
  return () => rm(folder, { recursive: true })
}

declare module 'vitest' {
  interface ProvidedContext {
    /** The folder of the built app. */
    build: string
  }
}
