/*
 * Checks that a path is cut to begin at `/www/`, and that one without it stays whole.
 */
import { expect, test } from 'vitest'
import { fromAppFolder } from './appFolder'

test.each([
  ['file:///var/containers/1F0C/Noonling.app/www/assets/index.js', '/www/assets/index.js'],
  ['https://localhost/assets/index.js', 'https://localhost/assets/index.js'],
])('%s is reported as %s', (path, reported) => {
  expect(fromAppFolder(path)).toBe(reported)
})
