import { KeepAwake } from '@capacitor-community/keep-awake'
import { ScreenBrightness } from '@capacitor-community/screen-brightness'
import { Capacitor } from '@capacitor/core'
import type { BrightnessAbility } from '../platform'

export const phoneBrightness = (): BrightnessAbility => ({
  available: true,
  get: async () => (await ScreenBrightness.getBrightness()).brightness,
  async set(brightness) {
    // An iPhone can't go back to its own brightness, and would take -1 for dark.
    if (brightness < 0 && Capacitor.getPlatform() === 'ios') return
    await ScreenBrightness.setBrightness({ brightness })
  },
  keepAwake: (awake) => (awake ? KeepAwake.keepAwake() : KeepAwake.allowSleep()),
})
