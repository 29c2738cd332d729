/*
 * Two callers share one failing request, then share its retry. With the later call answered from
 * the map, `ask` runs twice in all.
 */
import { expect, test, vi } from 'vitest'
import { askOnce } from './askOnce'

test('many ask once, and again after a failure, which forgets no newer answer', async () => {
  const asked = new Map<string, Promise<number>>()
  const ask = vi.fn(() => Promise.resolve(7))
  ask.mockReturnValueOnce(Promise.reject(new Error('offline')))
  const askAgain = () => askOnce(asked, 'a', ask).catch(() => askOnce(asked, 'a', ask))
  expect(await Promise.all([askAgain(), askAgain()])).toEqual([7, 7])
  expect(await askOnce(asked, 'a', ask)).toBe(7)
  expect(ask).toHaveBeenCalledTimes(2)
})
