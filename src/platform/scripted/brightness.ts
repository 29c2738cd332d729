/*
 * Plays the screen's brightness without a screen: what is set lands in open fields, which can be
 * read or filled beforehand.
 */
import type { BrightnessAbility } from '../platform'

/** Keeps the brightness that was set last. */
export class ScriptedBrightness implements BrightnessAbility {
  available = true
  brightness = 0.4
  awake = false

  async get(): Promise<number> {
    return this.brightness
  }

  async set(brightness: number): Promise<void> {
    this.brightness = brightness
  }

  async keepAwake(awake: boolean): Promise<void> {
    this.awake = awake
  }
}
