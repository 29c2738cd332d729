/*
 * Tests phoneDisk on a mocked Preferences whose get and set work on the one string in kept, with a
 * scripted disk for the cached answers. A second phoneDisk shares no memory with the first, so it
 * finds only what was written.
 */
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
  const disk = phoneDisk(answers)
  // All three start in one turn: the two values share one read and one map, so neither write loses
  // the other's.
  await Promise.all([disk.set('authToken', 'a'), disk.set('basket', 'b'), disk.set('cache-/menu', 'c')])
  expect([...answers.values.keys()]).toEqual(['cache-/menu'])
  await disk.remove('basket')
  const later = phoneDisk(answers)
  const found = ['authToken', 'basket', 'cache-/menu'].map((key) => later.get(key))
  expect(await Promise.all(found)).toEqual(['a', undefined, 'c'])
})

it('what the phone couldn’t write isn’t there', async () => {
  const disk = phoneDisk(scriptedDisk())
  await disk.set('authToken', 'old')
  // When this write fails the disk holds 'new' in memory, and must read again to find 'old'.
  phone.set.mockRejectedValueOnce(new Error('full'))
  await expect(disk.set('authToken', 'new')).rejects.toThrow('full')
  expect(await disk.get('authToken')).toBe('old')
})

it('a phone that can’t read now loses nothing', async () => {
  kept = '{"authToken":"a"}'
  phone.get.mockRejectedValueOnce(new Error('locked'))
  const disk = phoneDisk(scriptedDisk())
  await expect(disk.set('basket', 'b')).rejects.toThrow('locked')
  await disk.set('basket', 'b')
  expect(await disk.get('authToken')).toBe('a')
})

// The first two throw while being read. The text yields entries under 0 to 3, the number none, and
// neither has an authToken.
it.each(['null', '[', '"text"', '7'])('nonsense such as %s makes room for new values', async (nonsense) => {
  kept = nonsense
  const disk = phoneDisk(scriptedDisk())
  expect(await disk.get('authToken')).toBeUndefined()
  await disk.set('authToken', 'a')
  expect(await phoneDisk(scriptedDisk()).get('authToken')).toBe('a')
})

it('a database that never answers keeps nobody signed in', async () => {
  vi.useFakeTimers()
  const disk = phoneDisk({ ...scriptedDisk(), clear: () => new Promise(() => {}) })
  await disk.set('authToken', 'a')
  await disk.set('topUps', 't')
  const cleared = disk.clear(['topUps'])
  // The disk stops waiting for the answers after 2000 milliseconds, and only then drops its own
  // values except topUps.
  await vi.advanceTimersByTimeAsync(2000)
  await cleared
  expect(kept).toBe('{"topUps":"t"}')
})
