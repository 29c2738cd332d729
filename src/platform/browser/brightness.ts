import type { BrightnessAbility } from '../platform'

/** A page can't change how bright the screen is. */
export const browserBrightness = (): BrightnessAbility => ({
  available: false,
  get: () => Promise.reject(new Error('A browser does not tell the brightness of the screen')),
  set: () => Promise.resolve(),
  keepAwake: () => Promise.resolve(),
})
