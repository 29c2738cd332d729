/*
 * Drives the service against a scripted screen that keeps the brightness and wakefulness it was
 * given.
 */
import { expect, it } from 'vitest'
import type { Platform } from '../platform/platform'
import { ScriptedBrightness } from '../platform/scripted/brightness'
import { BrightnessService } from './BrightnessService'

function start() {
  const screen = new ScriptedBrightness()
  const service = new BrightnessService({ platform: { brightness: screen } as unknown as Platform })
  return { screen, service }
}

it('lights the screen up for a code and gives back what was', async () => {
  const { screen, service } = start()
  service.increaseBrightnessToMax()
  // Lets the answer of `get` arrive; before that, a reset would give back -1 instead of 0.4.
  await Promise.resolve()
  expect(screen).toMatchObject({ brightness: 1, awake: true })
  service.checkAndResetBrightness()
  expect(screen).toMatchObject({ brightness: 0.4, awake: false })
  // The first reset cleared `raised`, so a second one leaves alone what people have set since.
  screen.brightness = 0.7
  service.checkAndResetBrightness()
  expect(screen.brightness).toBe(0.7)
})

it('leaves it to the phone when the phone never told', async () => {
  const { screen, service } = start()
  // `before` stays at -1, which hands the brightness back to the phone.
  screen.get = () => Promise.reject(new Error('unknown'))
  service.increaseBrightnessToMax()
  await Promise.resolve()
  service.checkAndResetBrightness()
  expect(screen.brightness).toBe(-1)
})

it('asks nothing of a screen that an app has no say about', () => {
  const { screen, service } = start()
  screen.available = false
  service.increaseBrightnessToMax()
  service.checkAndResetBrightness()
  // Even the call that doesn't look at `raised` stops at an unavailable screen.
  service.decreaseBrightnessToNormal()
  expect(screen).toMatchObject({ brightness: 0.4, awake: false })
})
