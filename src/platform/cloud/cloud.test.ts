/*
 * Holds the clouds to one contract: the same tests run against MemoryCloud and against
 * BackendCloud, whose requests go straight into a backend made for the test. Further tests cover
 * what only a connection can bring, such as faults, broken streams and refusals, and a client that
 * is loaded late. Tests that wait for retries use fake timers, which the hook after each test
 * turns back. Watchers are checked by the whole list of what they were told, so a repeated or
 * superfluous message counts as a failure, too.
 */
import { afterEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { createBackend } from '../../../backend/app'
import type { Fault } from '../../../backend/Faults'
import type { CloudDocuments } from '../platform'
import { BackendCloud } from './backend'
import { lateCloud } from './late'
import { MemoryCloud } from './memory'

const ADDRESS = 'https://site.test/cloud'

/**
 * The backend's own `fetch` takes the place of the network, and `backend.cloud` lets a test read
 * and write behind the client's back.
 */
function served() {
  const backend = createBackend()
  return { backend, cloud: new BackendCloud(ADDRESS, backend.fetch) }
}

/** Collects what a watcher is told, and stops with the test. */
function listen<Told>(watch: (tell: (told: Told) => void) => () => void) {
  const told: Told[] = []
  const stop = watch((one) => void told.push(one))
  onTestFinished(stop)
  // `hears` waits until the list matches in full and in order, as news may come some time after
  // the write.
  return { told, stop, hears: (all: Told[]) => vi.waitFor(() => expect(told).toEqual(all)) }
}

afterEach(() => vi.useRealTimers())

describe.each<[string, () => CloudDocuments]>([
  ['in memory', () => new MemoryCloud()],
  ['over the backend', () => served().cloud],
])('cloud documents %s', (_, make) => {
  test('are read as they were written, until they are removed', async () => {
    const cloud = make()
    const record = { code: 'A&B', times: [1, 2], inner: { left: undefined, right: null } }
    await cloud.set('visits/7/days/2027-01-01', record)
    // What is stored must not change with the caller's object: `times` stays [1, 2].
    record.times.push(3)
    // `toEqual` takes a missing key and an undefined one for the same, so `left` may come back
    // either way.
    const kept = { code: 'A&B', times: [1, 2], inner: { right: null } }
    expect(await cloud.get('visits/7/days/2027-01-01')).toEqual(kept)
    await cloud.remove('visits/7/days/2027-01-01')
    expect(await cloud.get('visits/7/days/2027-01-01')).toBeNull()
  })

  test('merge field by field; lists and empty records replace', async () => {
    const cloud = make()
    await cloud.set('slots/1', { a: 1, by: { noon: 2, one: 3 }, list: [1, 2], gone: { x: 1 } })
    // `by` is merged key by key, so `one` stays 3 while `noon` becomes 4. The list isn't joined to
    // the old one, and the empty record wipes out `x`.
    await cloud.set('slots/1', { by: { noon: 4 }, list: [9], gone: {} }, { merge: true })
    expect(await cloud.get('slots/1')).toEqual({ a: 1, by: { noon: 4, one: 3 }, list: [9], gone: {} })
    // Without `merge`, the record replaces all that was there.
    await cloud.set('slots/1', { b: 1 })
    expect(await cloud.get('slots/1')).toEqual({ b: 1 })
  })

  test('are found by their fields, in their own collection only', async () => {
    const cloud = make()
    await cloud.set('payments/1', { order: 'x', amount: 5 })
    await cloud.set('payments/2', { order: 'x', amount: 9 })
    await cloud.set('payments/3', { order: 'x', amount: '9' })
    await cloud.set('payments/1/notes/4', { order: 'x', amount: 9 })
    // Only payment 2 fits: 5 is not above 5, the '9' of payment 3 is text, and note 4 lies in a
    // collection below payment 1.
    const found = await cloud.query('payments', [
      { field: 'order', is: '==', value: 'x' },
      { field: 'amount', is: '>', value: 5 },
    ])
    expect(found).toEqual([{ id: '2', record: { order: 'x', amount: 9 } }])
  })

  test('are watched from how they stand through each change, and not after the watcher stopped', async () => {
    const cloud = make()
    await cloud.set('trades/1', { state: 1 })
    const first = listen<unknown>((tell) => cloud.watch('trades/1', tell))
    const missing = listen<unknown>((tell) => cloud.watch('trades/2', tell))
    await first.hears([{ state: 1 }])
    await missing.hears([null])
    await cloud.set('trades/1', { state: 2 })
    // Writing the same record again is no change, so the watcher hears of state 2 once.
    await cloud.set('trades/1', { state: 2 })
    await first.hears([{ state: 1 }, { state: 2 }])

    const second = listen<unknown>((tell) => cloud.watch('trades/1', tell))
    await second.hears([{ state: 2 }])
    // The removal is under way but not awaited when the first watcher stops. It must not hear the
    // null that the second one gets.
    const change = cloud.remove('trades/1')
    first.stop()
    await change
    await second.hears([{ state: 2 }, null])
    expect(first.told).toEqual([{ state: 1 }, { state: 2 }])
    expect(missing.told).toEqual([null])
  })

  test('are watched by their fields: those that are there, added or changed', async () => {
    const cloud = make()
    await cloud.set('payments/1', { order: 'x', done: false })
    const ours = [{ field: 'order', is: '==' as const, value: 'x' }]
    const payments = listen<unknown>((tell) => cloud.watchQuery('payments', ours, tell))
    await payments.hears([{ id: '1', record: { order: 'x', done: false } }])
    await cloud.set('payments/2', { order: 'y' })
    await cloud.set('payments/1', { done: true }, { merge: true })
    await cloud.remove('payments/1')
    await cloud.set('payments/3', { order: 'x' })
    // Payment 2 belongs to another order. The removal of payment 1 isn't told either, so payment 3
    // follows directly on the change to `done`.
    await payments.hears([
      { id: '1', record: { order: 'x', done: false } },
      { id: '1', record: { order: 'x', done: true } },
      { id: '3', record: { order: 'x' } },
    ])
  })

  test('are counted right by transactions that run at once; null writes nothing', async () => {
    const cloud = make()
    // A missing slot counts as 0. If two of the four read the same number and both wrote, the end
    // would be below 4.
    const take = () => cloud.transaction('slots/1', (slot) => ({ taken: Number(slot?.taken ?? 0) + 1 }))
    await Promise.all([take(), take(), take(), take()])
    await cloud.transaction('slots/1', () => null)
    expect(await cloud.get('slots/1')).toEqual({ taken: 4 })
  })
})

describe('without a connection to the backend', () => {
  test.each<Fault>([{ kind: 'offline' }, { kind: 'refused', status: 502 }])(
    'reading rejects, while writes wait and arrive in their order: %o',
    async (fault) => {
      vi.useFakeTimers()
      const { backend, cloud } = served()
      backend.faults.set('*', fault)
      await expect(cloud.get('orders/1')).rejects.toThrow()
      // A transaction doesn't wait for the connection as a write does, since it has to read first.
      await expect(cloud.transaction('orders/1', () => ({}))).rejects.toThrow()
      // Both writes are made before either is awaited, so the second has to queue behind the
      // first.
      const written = Promise.all([cloud.set('orders/1', { at: 1 }), cloud.set('orders/1', { at: 2 })])
      await vi.advanceTimersByTimeAsync(10_000)
      // Reads the backend's documents directly, past the fault: five pauses of 2,000 ms have
      // brought nothing through.
      expect(await backend.cloud.get('orders/1')).toBeNull()
      backend.faults.clear()
      await vi.advanceTimersByTimeAsync(10_000)
      await written
      // The later write must win. If they arrived the other way round, `at` would be 1.
      expect(await backend.cloud.get('orders/1')).toEqual({ at: 2 })
    },
  )

  test('a watcher hears afterwards what it missed, and nothing twice', async () => {
    vi.useFakeTimers()
    const { backend } = served()
    let line = new AbortController()
    const cloud = new BackendCloud(ADDRESS, async (address, request) => {
      const reply = await backend.fetch(address, request)
      // Each reply is tied to the `line` of its moment. Aborting that one breaks the streams that
      // are open, and the new controller serves the connections after it.
      return new Response(reply.body?.pipeThrough(new TransformStream(), { signal: line.signal }), reply)
    })
    await backend.cloud.set('trades/1', { state: 1 })
    await backend.cloud.set('trades/2', { state: 1 })
    const changed = listen<unknown>((tell) => cloud.watch('trades/1', tell))
    const same = listen<unknown>((tell) => cloud.watch('trades/2', tell))
    await changed.hears([{ state: 1 }])

    backend.faults.set('*', { kind: 'offline' })
    line.abort()
    line = new AbortController()
    await vi.advanceTimersByTimeAsync(60_000)
    // Nobody is connected now, so the watcher can learn of state 2 only from how the document
    // stands when it connects again.
    await backend.cloud.set('trades/1', { state: 2 })
    expect(changed.told).toEqual([{ state: 1 }])
    backend.faults.clear()
    await vi.advanceTimersByTimeAsync(5000)
    await changed.hears([{ state: 1 }, { state: 2 }])
    // Trade 2 stands as before, so connecting again must not repeat it.
    expect(same.told).toEqual([{ state: 1 }])
  })
})

test('a watcher that fails ends nobody else', async () => {
  const { backend, cloud } = served()
  const reported: unknown[] = []
  // Kept before the stub replaces it; otherwise the wrapper would call itself.
  const later = queueMicrotask
  const report = (error: unknown) => void reported.push(error)
  // A watcher's error is expected to surface in a microtask, where it would be uncaught. Run
  // within a promise, it can be collected instead.
  vi.stubGlobal('queueMicrotask', (run: () => void) =>
    later(() => void Promise.resolve().then(run).catch(report)),
  )
  onTestFinished(() => void vi.unstubAllGlobals())
  const problem = new Error('An order that nobody can read')
  const failing = () => {
    throw problem
  }
  onTestFinished(cloud.watch('trades/1', failing))
  const other = listen<unknown>((tell) => cloud.watch('trades/1', tell))
  await other.hears([null])
  await backend.cloud.set('trades/1', { state: 2 })
  await other.hears([null, { state: 2 }])
  // The failing watcher threw twice, for null and for state 2, so it was still served after its
  // first failure.
  expect(reported).toEqual([problem, problem])
})

test('a connection that brings nonsense is closed before the next one opens', async () => {
  vi.useFakeTimers()
  // The first connection brings a line that is cut off, the second a whole one. Neither stream
  // ends by itself.
  const lines = ['{"cut', '{"watcher":1,"id":"trades/1","record":{"state":2}}']
  let open = 0
  const cloud = new BackendCloud(ADDRESS, async () => {
    open += 1
    const sent = new ReadableStream<Uint8Array>({
      start: (stream) => stream.enqueue(new TextEncoder().encode(`${lines.shift()}\n`)),
      cancel: () => void (open -= 1),
    })
    return new Response(sent)
  })
  const trade = listen<unknown>((tell) => cloud.watch('trades/1', tell))
  await vi.advanceTimersByTimeAsync(3_000)
  await trade.hears([{ state: 2 }])
  // Two connections were opened, so a count of 1 means that the first was cancelled.
  expect(open).toBe(1)
})

test('a watcher that the backend refuses is told so once', async () => {
  vi.useFakeTimers()
  const { backend, cloud } = served()
  backend.faults.set('*', { kind: 'refused', status: 403 })
  const failed = vi.fn()
  cloud.watch('trades/1', () => {}, failed)
  // Long enough for several more attempts, which would show up as further calls of `failed`.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(failed).toHaveBeenCalledOnce()
})

test('a client that comes late does what it was asked before, but not for a watcher that has stopped', async () => {
  const client = new MemoryCloud()
  await client.set('trades/1', { state: 1 })
  const fetched = vi.fn<() => Promise<CloudDocuments>>()
  // Only the first fetch fails; those after it bring the client.
  fetched.mockRejectedValueOnce(new Error('No connection')).mockResolvedValue(client)
  const cloud = lateCloud(fetched)
  await expect(cloud.get('trades/1')).rejects.toThrow('No connection')

  const stopped = vi.fn()
  // The second pair of brackets stops the watcher at once, before the client has come.
  cloud.watch('trades/1', stopped)()
  const staying = listen<unknown>((tell) => cloud.watch('trades/1', tell))
  await staying.hears([{ state: 1 }])
  expect(stopped).not.toHaveBeenCalled()
  // One fetch failed, and both watchers shared the next.
  expect(fetched).toHaveBeenCalledTimes(2)
})
