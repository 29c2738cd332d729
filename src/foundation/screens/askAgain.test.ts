import { afterEach, expect, it, vi } from 'vitest'
import { scriptedNetwork } from '../../platform/scripted/network'
import type { Platform } from '../../platform/platform'
import { Lifetime } from './Lifetime'
import { askAgain } from './askAgain'

afterEach(() => void vi.useRealTimers())

it('asks less and less often, at once when the network is back, and nobody once the screen has gone', async () => {
  vi.useFakeTimers({ now: 0 })
  const network = scriptedNetwork()
  const life = new Lifetime()
  const asked: number[] = []
  const ask = () => {
    asked.push(Date.now() / 1000)
    return Promise.reject(new Error('Nobody answers'))
  }
  void askAgain({ platform: { network } as unknown as Platform }, life, ask)
  await vi.advanceTimersByTimeAsync(200_000)
  expect(asked.splice(0)).toEqual([5, 15, 35, 75, 135, 195])
  network.switchTo(false)
  network.switchTo(true)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(asked.splice(0)).toEqual([200, 260])
  life.end()
  network.switchTo(false)
  network.switchTo(true)
  await vi.advanceTimersByTimeAsync(100_000)
  expect(asked).toEqual([])
})
