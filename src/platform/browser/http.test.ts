/*
 * Runs `browserHttp` with made-up replies and fake timers. The limit applies to silence, not to
 * the whole request, and any failure becomes status 0 with an empty text. Giving up questions ends
 * those that only read, while orders go on waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { browserHttp, type Fetch } from './http'
import { pause } from '../pause'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const request = { method: 'GET', url: 'https://site.test/menu', timeout: 1000 } as const

/** A body that comes in parts, each after its own wait. A wait without end stalls. */
function slowly(...waits: number[]): Fetch {
  return async (_address, { signal }) => {
    const body = new ReadableStream<Uint8Array>({
      async start(stream) {
        // A real `fetch` also breaks off the body when its signal aborts; without this, a stalled
        // reader would wait for the next part.
        signal!.addEventListener('abort', () => stream.error(signal!.reason))
        for (const wait of waits) {
          await pause(wait)
          if (signal!.aborted) return
          stream.enqueue(new TextEncoder().encode('€'))
        }
        stream.close()
      },
    })
    return new Response(body, { status: 201 })
  }
}

// The first reply takes 2700 milliseconds against a limit of 1000, but each part restarts the
// clock. The second is given up at 1900, and the part that had come is dropped.
test.each<[string, Fetch, object]>([
  ['a slow reply that keeps coming', slowly(900, 900, 900), { status: 201, text: '€€€' }],
  ['a reply that stalls', slowly(900, 1100), { status: 0, text: '' }],
  ['no network', () => Promise.reject(new TypeError('Failed to fetch')), { status: 0, text: '' }],
])('%s', async (_name, send, reply) => {
  const answer = browserHttp(send).send(request)
  await vi.advanceTimersByTimeAsync(5000)
  expect(await answer).toEqual(reply)
  // A timer left behind would abort a request that is long over.
  expect(vi.getTimerCount()).toBe(0)
})

const silent: Fetch = (_address, { signal }) =>
  new Promise((_, fail) => signal!.addEventListener('abort', () => fail(signal!.reason as Error)))

test('a silent server counts as no answer', async () => {
  let answered = false
  // Without a `timeout` of its own, a GET gets the 20 seconds of `patience`.
  const answer = browserHttp(silent).send({ method: 'GET', url: '/x' })
  void answer.then(() => (answered = true))
  await vi.advanceTimersByTimeAsync(19_999)
  expect(answered).toBe(false)
  await vi.advanceTimersByTimeAsync(1)
  expect(await answer).toEqual({ status: 0, text: '' })
})

test('questions can be given up, but nothing that was sent', async () => {
  const http = browserHttp(silent)
  const answered = vi.fn()
  const question = http.send({ method: 'GET', url: '/x' })
  void http.send({ method: 'POST', url: '/order' }).then(answered)
  http.giveUpQuestions()
  expect(await question).toEqual({ status: 0, text: '' })
  // One millisecond short of the 60 seconds that a POST may wait.
  await vi.advanceTimersByTimeAsync(59_999)
  expect(answered).not.toHaveBeenCalled()
})
