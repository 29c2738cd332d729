/*
 * Checks the disk on an in-memory IndexedDB: which keys a clearing leaves, and what happens when
 * the browser closes the database. The second test reaches the open database through a spy on
 * `open`, whose newest result belongs to the connection in use.
 */
import { once } from 'node:events'
import 'fake-indexeddb/auto'
import { forceCloseDatabase, IDBFactory } from 'fake-indexeddb'
import { afterEach, expect, test, vi } from 'vitest'
import { browserDisk } from './disk'

afterEach(() => vi.restoreAllMocks())

test('what is kept outlasts a sign-out, wherever it lies among the rest', async () => {
  const disk = browserDisk()
  const all = ['a', 'authToken', 'cache-menu', 'offlineOrders', 'topUps', '~', 'Ω']
  const left = async () => {
    const values = await Promise.all(all.map((key) => disk.get(key)))
    return all.filter((_, at) => values[at] !== undefined)
  }
  await Promise.all(all.map((key) => disk.set(key, key)))
  // Sorted, the kept keys bound open ranges: `authToken` and `cache-menu` fall between `a` and
  // `never stored`, `~` and `Ω` after `topUps`.
  await disk.clear(['topUps', 'a', 'never stored'])
  expect(await left()).toEqual(['a', 'topUps'])
  await disk.clear()
  expect(await left()).toEqual([])
})

test('a database that the browser has ended is opened again, or lost', async () => {
  const open = vi.spyOn(IDBFactory.prototype, 'open')
  const onLoss = vi.fn()
  const disk = browserDisk(onLoss)
  const end = async () => {
    const { result: database } = open.mock.results.at(-1)!.value
    const ended = once(database, 'close')
    forceCloseDatabase(database)
    await ended
  }
  await disk.set('basket', 'soup')
  await end()
  expect(await disk.get('basket')).toBe('soup')
  expect(onLoss).not.toHaveBeenCalled()

  // People remove what their browser keeps.
  globalThis.indexedDB = new IDBFactory()
  await end()
  expect(await disk.get('basket')).toBeUndefined()
  await disk.set('basket', 'salad')
  expect(await disk.get('basket')).toBe('salad')
  expect(onLoss).not.toHaveBeenCalled()

  // Nothing settles this request by itself, so its `onerror` is called by hand, and again until
  // the disk has set it and passed on the failure.
  const refusal = {} as IDBOpenDBRequest
  open.mockReturnValue(refusal)
  await end()
  await vi.waitFor(() => {
    refusal.onerror!(new Event('error'))
    expect(onLoss).toHaveBeenCalledOnce()
  })
})
