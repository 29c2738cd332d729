import { Preferences } from '@capacitor/preferences'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { scriptedDisk } from '../scripted/disk'
import { phoneDisk } from './disk'

vi.mock('@capacitor/preferences', () => ({ Preferences: { get: vi.fn(), set: vi.fn() } }))

const phone = vi.mocked(Preferences)
/** What the phone keeps. */
let kept: string | null

beforeEach(() => {
  kept = null
  phone.get.mockImplementation(async () => ({ value: kept }))
  phone.set.mockImplementation(async ({ value }) => void (kept = value))
})
afterEach(() => void vi.useRealTimers())

it('keeps values in the phone, and the backend’s answers apart from them', async () => {
  const answers = scriptedDisk()
  const store = phoneDisk(answers)
  await Promise.all([store.set('authToken', 'a'), store.set('basket', 'b'), store.set('cache-/menu', 'c')])
  expect([...answers.values.keys()]).toEqual(['cache-/menu'])
  await store.remove('basket')
  const later = phoneDisk(answers)
  const found = ['authToken', 'basket', 'cache-/menu'].map((key) => later.get(key))
  expect(await Promise.all(found)).toEqual(['a', undefined, 'c'])
})

it('what the phone couldn’t write isn’t there', async () => {
  const store = phoneDisk(scriptedDisk())
  await store.set('authToken', 'old')
  phone.set.mockRejectedValueOnce(new Error('full'))
  await expect(store.set('authToken', 'new')).rejects.toThrow('full')
  expect(await store.get('authToken')).toBe('old')
})

it('a phone that can’t read now loses nothing', async () => {
  kept = '{"authToken":"a"}'
  phone.get.mockRejectedValueOnce(new Error('locked'))
  const store = phoneDisk(scriptedDisk())
  await expect(store.set('basket', 'b')).rejects.toThrow('locked')
  await store.set('basket', 'b')
  expect(await store.get('authToken')).toBe('a')
})

it.each(['null', '[', '"text"', '7'])('nonsense such as %s makes room for new values', async (nonsense) => {
  kept = nonsense
  const store = phoneDisk(scriptedDisk())
  expect(await store.get('authToken')).toBeUndefined()
  await store.set('authToken', 'a')
  expect(await phoneDisk(scriptedDisk()).get('authToken')).toBe('a')
})

it('a database that never answers keeps nobody signed in', async () => {
  vi.useFakeTimers()
  const store = phoneDisk({ ...scriptedDisk(), clear: () => new Promise(() => {}) })
  await store.set('authToken', 'a')
  await store.set('topUps', 't')
  const cleared = store.clear(['topUps'])
  await vi.advanceTimersByTimeAsync(2000)
  await cleared
  expect(kept).toBe('{"topUps":"t"}')
})
