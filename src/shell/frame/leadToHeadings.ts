import { nextTick } from 'vue'
import type { Navigation } from '../../foundation/navigation/Navigation'

const windows = 'ion-modal, ion-alert, ion-action-sheet, ion-menu.show-menu'
const closings = ['ionModalDidDismiss', 'ionAlertDidDismiss', 'ionActionSheetDidDismiss', 'ionDidClose']

/** Moves the focus, also to what nobody can press, such as a heading. */
export function leadTo(part: Element | null | undefined): void {
  if (!(part instanceof HTMLElement)) return
  if (part.matches('h1, h2')) part.tabIndex = -1
  part.focus({ preventScroll: true })
}

/**
 * Keyboards and screen readers begin at the heading of a screen that has come, which tells that it is there. An open
 * window, and a field to which the screen itself leads, come first.
 */
export function leadToHeadings(navigation: Navigation): void {
  let isNew = false

  const lead = () => {
    if (!isNew || document.querySelector(windows)) return
    const screen = document.querySelector('main')
    const heading = screen?.querySelector('h1, h2')
    const isLed = screen?.contains(document.activeElement)
    isNew = !isLed && !heading
    if (!isLed) leadTo(heading)
    if (isNew && screen) content.observe(screen, { childList: true, subtree: true })
    else content.disconnect()
  }
  // The heading may come later than its screen. Who has gone on meanwhile stays there.
  const content = new MutationObserver(() => document.activeElement === document.body && lead())

  navigation.onChange((_to, from) => {
    // A page that has just opened is read out anyway.
    isNew = !!from
    void nextTick(lead)
  })
  // A window gives the focus back just after it has told that it went.
  for (const closing of closings) document.addEventListener(closing, () => setTimeout(lead))
}
