import { execFile } from 'node:child_process'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import type { TestProject } from 'vitest/node'

const home = join(import.meta.dirname, '..')

/** The walks lead through a build of their own, made afresh for each run. */
export default async function build(project: TestProject): Promise<() => Promise<void>> {
  const folder = await mkdtemp(join(tmpdir(), 'walks-'))
  const vite = join(home, 'node_modules/.bin/vite')
  await promisify(execFile)(vite, ['build', '--bypass-lock', '--emptyOutDir', '--outDir', folder], {
    cwd: home,
    env: { ...process.env, NODE_ENV: 'production' },
  })
  project.provide('build', folder)
  return () => rm(folder, { recursive: true })
}

declare module 'vitest' {
  interface ProvidedContext {
    /** The folder of the built app. */
    build: string
  }
}
