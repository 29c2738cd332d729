/*
 * Checks that a test backend answers the addresses of the demonstration build, and that it reports
 * what nobody answers.
 */
import { expect, test } from 'vitest'
import { startBackend } from './backend'

test('the addresses of the demonstration build reach the paths of the backend', async () => {
  const backend = startBackend()
  const texts = [
    '/partner?er=1',
    '/partner/partner/retrieve',
    '/logs/action/recordAction',
    '/images/stores/salad.webp',
  ]
  for (const path of texts) {
    const sent = path.startsWith('/logs') ? { method: 'POST', body: '{}' } : {}
    expect((await backend.fetch(`https://site.test${path}`, sent)).status, path).toBe(200)
  }
})

// It passes because its body doesn't throw, but the check that `startBackend` registers for the
// end of the test does.
test.fails('a request that nobody answers fails its test, though the caller never looks', async () => {
  await startBackend().fetch('https://site.test/partner/nonsense')
})
