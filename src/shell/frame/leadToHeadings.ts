import { nextTick } from 'vue'
import type { Navigation } from '../../foundation/navigation/Navigation'

/** Windows that can stand over a screen. */
export const windows = 'ion-modal, ion-alert, ion-action-sheet'

/** Runs after each window has gone. It gives the focus back just after it has told so. */
export function afterWindows(run: () => void): void {
  for (const closing of ['ionModalDidDismiss', 'ionAlertDidDismiss', 'ionActionSheetDidDismiss'])
    document.addEventListener(closing, () => setTimeout(run))
}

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
    if (!isNew || document.querySelector(`${windows}, ion-menu.show-menu`)) return
    const screen = document.querySelector('main')
    const heading = screen?.querySelector('h1, h2')
    const isLed = screen?.contains(document.activeElement)
    isNew = !isLed && !heading
    if (!isLed) leadTo(heading)
    if (isNew && screen) content.observe(screen, { childList: true, subtree: true })
    else content.disconnect()
  }
  // The heading may come later than its screen. Whoever has gone on meanwhile stays there.
  const content = new MutationObserver(() => document.activeElement === document.body && lead())

  navigation.onChange((_to, from) => {
    // A page that has just opened is read out anyway.
    isNew = !!from
    void nextTick(lead)
  })
  afterWindows(lead)
  // The side menu tells and gives back in the same way.
  document.addEventListener('ionDidClose', () => setTimeout(lead))
}
