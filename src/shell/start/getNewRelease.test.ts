import { expect, test, vi } from 'vitest'
import { settled } from '../../../testing/clock'
import { startPhone } from '../../../testing/phone'
import { getNewRelease } from './getNewRelease'

test.each([
  ['comes with a tap', { isAlertMissing: false, isRenewed: true }, 1],
  ['comes by itself where the code of the alert is missing', { isAlertMissing: true, isRenewed: false }, 1],
  [
    'doesn’t come again where the new page lacks that code, too',
    { isAlertMissing: true, isRenewed: true },
    0,
  ],
])('a new release %s', async (_how, { isAlertMissing, isRenewed }, times) => {
  const { answers, lifecycle, services } = await startPhone()
  const renew = vi.spyOn(lifecycle, 'renew')
  vi.spyOn(lifecycle, 'isReplaced').mockResolvedValue(true)
  vi.spyOn(lifecycle, 'isRenewed').mockReturnValue(isRenewed)
  const alert = vi.spyOn(services.platform.dialogs, 'alert')
  answers.push('Update')
  if (isAlertMissing)
    alert.mockImplementation(async () => {
      // The browser tells of this module as of any other.
      void getNewRelease(services)
      throw new Error('not found')
    })
  await getNewRelease(services)
  await settled()
  expect([alert.mock.calls.length, renew.mock.calls.length]).toEqual([1, times])
})
