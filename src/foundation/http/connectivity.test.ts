import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startFoundation } from '../../../testing/foundation'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A phone on which every probe gets these two answers: a text, or null for none. */
function start(internet: string | number | null, server: string | number | null) {
  const answers = { internet, server }
  const phone = startFoundation((address, { signal }) => {
    const answer = answers[address.includes('/currency/ping?') ? 'server' : 'internet']
    if (answer === null)
      return new Promise((_, fail) => signal!.addEventListener('abort', () => fail(new Error('Too late'))))
    return Promise.resolve(
      typeof answer === 'number' ? new Response('', { status: answer }) : new Response(answer),
    )
  })
  const { http, connection, connectivityPolling, loading } = phone.services
  return {
    answers,
    http,
    connection,
    loading,
    polling: connectivityPolling,
    lifecycle: phone.lifecycle,
    network: phone.network,
    sent: phone.http.sent,
  }
}

test.each([
  ['', 'true', false, false],
  ['', '', false, false],
  ['', 'false', false, true],
  ['', '0', false, true],
  ['', '""', false, true],
  ['', 503, false, true],
  [502, 'true', true, false],
  [null, null, true, true],
])('internet %j and server %j', async (internet, server, isInternetOffline, isServerOffline) => {
  const { http, connection, loading, sent } = start(internet, server)
  loading.reach('gathering')
  await vi.advanceTimersByTimeAsync(50)
  const checked = http.checkConnectivity(true)
  expect(await http.checkConnectivity(true)).toBe(false)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await checked).toBe(true)
  expect(connection.state).toMatchObject({ isInternetOffline, isServerOffline })
  const id = '[0-9a-f-]{36}'
  expect(sent.map(({ url }) => url)).toEqual([
    expect.stringMatching(RegExp(`/partner\\?er=${id}$`)),
    expect.stringMatching(RegExp(`/partner/currency/ping\\?forcedServerPing=true&er=${id}$`)),
  ])
  expect(sent.some(({ headers }) => headers)).toBe(false)
})

test('a late answer still counts, but a late failure doesn’t undo what a newer probe found', async () => {
  const server = [12_000, Infinity, 1]
  const phone = startFoundation(async (address, { signal }) => {
    const wait = address.includes('/currency/ping?') ? server.shift()! : 1
    await new Promise((resolve, fail) => {
      if (wait < Infinity) setTimeout(resolve, wait)
      signal!.addEventListener('abort', fail)
    })
    return new Response('')
  })
  const { http, connection, loading } = phone.services
  loading.reach('gathering')
  await vi.advanceTimersByTimeAsync(50)
  const offlineAfter = async (milliseconds: number) => {
    await vi.advanceTimersByTimeAsync(milliseconds)
    return connection.state.isServerOffline
  }
  void http.checkConnectivity(false)
  expect([await offlineAfter(10_000), await offlineAfter(2000)]).toEqual([true, false])

  void http.checkConnectivity(false)
  expect(await offlineAfter(10_000)).toBe(true)
  // The other half of that probe answered long ago, so the next one may start.
  void http.checkConnectivity(false)
  expect([await offlineAfter(1), await offlineAfter(30_000)]).toEqual([false, false])
})

test('the flags follow the backend on their own timers', async () => {
  const { answers, connection, loading, polling, lifecycle, sent } = start('', 'true')
  loading.reach('gathering')
  polling.start()
  const probes = () => sent.length / 2
  await vi.advanceTimersByTimeAsync(500)
  expect(probes()).toBe(1)
  await vi.advanceTimersByTimeAsync(15_000)
  expect(probes()).toBe(1)

  answers.server = 503
  await vi.advanceTimersByTimeAsync(14_500)
  expect([probes(), connection.state.isServerOffline]).toEqual([2, true])
  await vi.advanceTimersByTimeAsync(15_000)
  expect(probes()).toBe(3)

  lifecycle.pause()
  answers.server = 'true'
  await vi.advanceTimersByTimeAsync(60_000)
  expect([probes(), connection.state.isServerOffline]).toEqual([3, true])
  lifecycle.resume()
  await vi.advanceTimersByTimeAsync(500)
  expect([probes(), connection.state.isServerOffline]).toEqual([4, false])
})

test('people go on as soon as the network is back, and the app looks again', async () => {
  const { answers, connection, loading, network, polling } = start(502, 503)
  loading.reach('gathering')
  polling.start()
  await vi.advanceTimersByTimeAsync(500)
  network.switchTo(false)
  expect(connection.isOffline).toBe(true)
  answers.internet = ''
  network.switchTo(true)
  expect(connection.isOffline).toBe(false)
  // The backend is still away.
  await vi.advanceTimersByTimeAsync(10)
  expect(connection.state).toMatchObject({ isInternetOffline: false, isServerOffline: true })
})

test('a probe before requests may start is made up for later', async () => {
  const { http, loading, sent } = start('', 'true')
  expect(await http.checkConnectivity(true)).toBe(false)
  loading.reach('gathering')
  await vi.advanceTimersByTimeAsync(4999)
  expect(sent).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(sent).toHaveLength(2)
})
