/*
 * Runs `KeptList` on a test phone whose disk can fail, once through a failed read and once through
 * `forget` during a read.
 */
import { expect, test } from 'vitest'
import { startPhone } from '../../../testing/phone'
import { KeptList } from './KeptList'

test('nothing that the phone keeps gets lost while it can’t be read, nor comes back to the next person', async () => {
  const { services, disk } = await startPhone()
  const { storage } = services
  await storage.setCustomData('visits', ['Monday'])
  const list = new KeptList(services, 'visits', (stored) => (stored ?? []) as string[])
  const add = (day: string) => list.change((days) => [...days, day])
  disk.failing = true
  await add('Tuesday')
  disk.failing = false
  // Tuesday was dropped, as its read failed. These two share one new read, and the second builds
  // on the entries the first left.
  await Promise.all([add('Wednesday'), add('Thursday')])
  expect(await storage.getCustomData('visits')).toEqual(['Monday', 'Wednesday', 'Thursday'])

  const late = new KeptList(services, 'visits', (stored) => stored as string[])
  const written = late.change((days) => [...days, 'Friday'])
  // `forget` replaces the awaited read, so the pending change sees another promise and gives up
  // before writing.
  late.forget()
  await written
  expect([late.entries, await storage.getCustomData('visits')]).toEqual([[], list.entries])
})
