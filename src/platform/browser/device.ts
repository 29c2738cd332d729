import type { DeviceAbility } from '../platform'

/** A browser tells nothing about the phone beside its language. */
export const browserDevice = (): DeviceAbility => ({
  info: async () => null,
  language: () => navigator.language,
})
