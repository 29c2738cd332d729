import type { SystemAbility } from '../platform'

/** A browser draws its own frame, and applies the person's text size itself. */
export const browserSystem = (): SystemAbility => ({
  hideSplash() {},
  showStatusBar() {},
  textSize: async () => null,
  openSettings: null,
})
