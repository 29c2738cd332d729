/*
 * Runs the type checks, the linter and the unit tests side by side, then the walks through a
 * browser by themselves, and exits with 1 if anything failed.
 */
import { findBrowser, hasWebKit, installPackages, installPrograms, run } from './prepare.mjs'

installPackages()
const CHROMIUM = findBrowser()
if (!hasWebKit()) installPrograms('webkit2gtk-driver', 'xvfb')
if (!hasWebKit())
  console.log('Without webkit2gtk-driver and xvfb, no walk leads through the engine of iPhones.')

/**
 * Resolves with false instead of throwing, even when the program can't be started, so one failure
 * neither hides nor stops the other checks.
 */
async function check(name, program, args, env) {
  const started = Date.now()
  const { ok, output } = await run(program, args, env)
  console.log(`\n${ok ? '✓' : '✗'} ${name} (${((Date.now() - started) / 1000).toFixed(1)} s)`)
  if (output.trim()) console.log(output.trim())
  return ok
}

const results = await Promise.all([
  check('types', 'vue-tsc', ['--noEmit']),
  check('types of the pages outside the app', 'tsc', ['-p', 'views_special']),
  check('lint', 'oxlint', ['--type-aware', '--deny-warnings']),
  check('tests', 'vitest', ['run', '--reporter', 'dot']),
])

// A missing browser counts as a failed check, so the run can't pass without the walks.
if (!CHROMIUM) {
  console.log('\n✗ walks: no chromium found. Install it, or name it in the setting CHROMIUM.')
  results.push(false)
} else {
  results.push(await check('walks', 'vitest', ['run', '--config', 'e2e/vitest.config.ts'], { CHROMIUM }))
}

const failed = results.filter((ok) => !ok).length
console.log(`\nChecks: ${results.length - failed} passed, ${failed} failed`)
process.exitCode = failed ? 1 : 0
