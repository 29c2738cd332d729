/*
 * Runs the walk files of this folder, at most four at a time, after a shared global setup.
 */
import { defineConfig } from 'vitest/config'
import '../scripts/noon.mjs'

export default defineConfig({
  test: {
    include: ['e2e/**/*.walk.ts'],
    root: '.',
    globalSetup: 'e2e/build.ts',
    setupFiles: 'testing/patience.ts',
    maxWorkers: 4,
  },
})
