import { afterEach, expect, onTestFinished, TestRunner } from 'vitest'
import { createBackend, type Backend } from '../backend/app'
import type { Site } from '../backend/site/site'

export interface TestBackend extends Backend {
  /** Every request in order, as the backend saw it: `GET /customer/validate`. */
  requests: Request[]
  /** Requests whose path ends so, such as `/trade/add`. */
  requestsTo(path: string): Request[]
}

/**
 * A demonstration backend of its own for one test, or for all tests of a file when it is called outside of one.
 * Its `fetch` answers the addresses of the demonstration build: `/partner/…`, `/logs/…` and `/images/…` of any origin.
 * A request that nobody answers fails the test at its end, since callers may swallow the refusal.
 */
export function startBackend(site?: Site): TestBackend {
  const backend = createBackend(site)
  const requests: Request[] = []
  const check = () => expect(backend.unknownRequests.splice(0), 'requests that nobody answers').toEqual([])
  if (TestRunner.getCurrentTest()) onTestFinished(check)
  else afterEach(check)

  return {
    ...backend,
    requests,
    requestsTo: (path) => requests.filter(({ url }) => new URL(url).pathname.endsWith(path)),
    fetch(input, init) {
      const sent = new Request(input, init)
      const address = new URL(sent.url)
      address.pathname = address.pathname.replace(/^\/(partner|logs)(?=\/|$)/, '') || '/'
      const request = new Request(address, init ?? sent)
      requests.push(request.clone())
      return backend.fetch(request)
    },
  }
}
