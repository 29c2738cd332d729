import { Capacitor, SystemBars, SystemBarType } from '@capacitor/core'
import type { SystemAbility } from '../platform'

/** Pixels of running text on an iPhone, at each text size that people can choose. */
const textSizes = {
  XS: 14,
  S: 15,
  M: 16,
  L: 17,
  XL: 19,
  XXL: 21,
  XXXL: 23,
  AccessibilityM: 28,
  AccessibilityL: 33,
  AccessibilityXL: 40,
  AccessibilityXXL: 47,
  AccessibilityXXXL: 53,
}

export const phoneSystem = (page: SystemAbility): SystemAbility => ({
  ...page,
  showStatusBar(shown) {
    const bar = { bar: SystemBarType.StatusBar }
    void (shown ? SystemBars.show(bar) : SystemBars.hide(bar)).catch(() => {})
  },
  // Android enlarges the text of its web view by itself.
  textSize: async () => (Capacitor.getPlatform() === 'ios' ? chosenTextSize() : null),
})

/** An iPhone tells pages the chosen size through the font that is named here, which follows the choice. */
function chosenTextSize(): string | null {
  const text = document.createElement('span')
  text.style.font = '-apple-system-body'
  document.body.append(text)
  const drawn = Number.parseFloat(getComputedStyle(text).fontSize)
  text.remove()
  const [name] = Object.entries(textSizes).findLast(([, size]) => size <= drawn) ?? []
  return name ? `UICTContentSizeCategory${name}` : null
}
