import { expect, test } from 'vitest'
import { cacheDecision, type Source } from './cacheDecision'

const both = [true, false]

/** What a question comes to, given what is stored and whether the backend answers. */
function answer(sources: readonly Source[], stored: boolean, answered: boolean): string {
  const has = { entry: stored, request: answered, nothing: true }
  return sources.find((source) => has[source]) ?? 'failure'
}

test.each([
  { loaded: both, online: false, useCache: false, stored: both, answered: 'failure', failed: 'failure' },
  { loaded: both, online: false, useCache: true, stored: [true], answered: 'entry', failed: 'entry' },
  { loaded: both, online: false, useCache: true, stored: [false], answered: 'failure', failed: 'failure' },
  { loaded: [false], online: true, useCache: true, stored: [true], answered: 'entry', failed: 'entry' },
  { loaded: [false], online: true, useCache: true, stored: [false], answered: 'request', failed: 'failure' },
  { loaded: [true], online: true, useCache: true, stored: [true], answered: 'request', failed: 'entry' },
  { loaded: [true], online: true, useCache: true, stored: [false], answered: 'request', failed: 'nothing' },
  { loaded: both, online: true, useCache: false, stored: both, answered: 'request', failed: 'failure' },
])('online $online, cache $useCache, loaded $loaded, stored $stored', (row) => {
  for (const loaded of row.loaded)
    for (const stored of row.stored) {
      const sources = cacheDecision({ loaded, online: row.online, useCache: row.useCache })
      expect(answer(sources, stored, true)).toBe(row.answered)
      expect(answer(sources, stored, false)).toBe(row.failed)
    }
})
