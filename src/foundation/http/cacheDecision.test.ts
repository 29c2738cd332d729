import { expect, test } from 'vitest'
import { cacheDecision, type Source } from './cacheDecision'

const both = [true, false]

/** What a question comes to, given what is stored and whether the backend answers. */
function answer(sources: readonly Source[], stored: boolean, answered: boolean): string {
  const has = { entry: stored, request: answered, nothing: true }
  return sources.find((source) => has[source]) ?? 'failure'
}

test.each([
  { storedFirst: both, online: false, useCache: false, stored: both, answered: 'failure', failed: 'failure' },
  { storedFirst: both, online: false, useCache: true, stored: [true], answered: 'entry', failed: 'entry' },
  {
    storedFirst: both,
    online: false,
    useCache: true,
    stored: [false],
    answered: 'failure',
    failed: 'failure',
  },
  { storedFirst: [true], online: true, useCache: true, stored: [true], answered: 'entry', failed: 'entry' },
  {
    storedFirst: [true],
    online: true,
    useCache: true,
    stored: [false],
    answered: 'request',
    failed: 'failure',
  },
  {
    storedFirst: [false],
    online: true,
    useCache: true,
    stored: [true],
    answered: 'request',
    failed: 'entry',
  },
  {
    storedFirst: [false],
    online: true,
    useCache: true,
    stored: [false],
    answered: 'request',
    failed: 'nothing',
  },
  { storedFirst: both, online: true, useCache: false, stored: both, answered: 'request', failed: 'failure' },
])('online $online, cache $useCache, stored first $storedFirst, stored $stored', (row) => {
  for (const storedFirst of row.storedFirst)
    for (const stored of row.stored) {
      const sources = cacheDecision({ storedFirst, online: row.online, useCache: row.useCache })
      expect(answer(sources, stored, true)).toBe(row.answered)
      expect(answer(sources, stored, false)).toBe(row.failed)
    }
})
