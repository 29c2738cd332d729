import { beforeEach, expect, test, vi } from 'vitest'
import { scriptedLifecycle } from '../../platform/scripted/lifecycle'
import { Lifetime } from './Lifetime'
import { Uncovering } from './Uncovering'

beforeEach(() => void vi.useFakeTimers())

function start() {
  const lifecycle = scriptedLifecycle()
  const life = new Lifetime()
  const uncovering = new Uncovering({ platform: { lifecycle } }, life)
  uncovering.toggle()
  return { lifecycle, life, uncovering }
}

test('a shown text is covered after ten seconds, not counting those of typing', () => {
  const { uncovering } = start()
  vi.advanceTimersByTime(4_000)
  uncovering.state.hasFocus = true
  vi.advanceTimersByTime(60_000)
  expect(uncovering.state.secondsLeft).toBe(6)
  uncovering.state.hasFocus = false
  vi.advanceTimersByTime(5_000)
  expect(uncovering.isShown).toBe(true)
  vi.advanceTimersByTime(1_000)
  expect([uncovering.isShown, vi.getTimerCount()]).toEqual([false, 0])
})

test('a second tap and leaving the app cover it at once, and it counts from ten again', () => {
  const { lifecycle, life, uncovering } = start()
  vi.advanceTimersByTime(4_000)
  uncovering.toggle()
  expect(uncovering.isShown).toBe(false)
  uncovering.toggle()
  vi.advanceTimersByTime(1_000)
  expect(uncovering.state.secondsLeft).toBe(9)
  lifecycle.pause()
  expect([uncovering.isShown, vi.getTimerCount()]).toEqual([false, 0])
  uncovering.toggle()
  life.end()
  expect(vi.getTimerCount()).toBe(0)
})
