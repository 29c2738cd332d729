import { nextTick } from 'vue'
import type { Navigation } from '../../foundation/navigation/Navigation'

/** Windows that can stand over a screen. */
export const windows = 'ion-modal, ion-alert, ion-action-sheet'

/** Calls `run` whenever a window has closed and given the focus back, which it does just after its event. */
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
 * Moves the focus to the heading of each new screen, so that screen readers announce it and keyboards begin there. An
 * open window, or a field that the screen has focused itself, comes first.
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
  // The heading may come later than its screen. People who have moved the focus meanwhile keep it.
  const content = new MutationObserver(() => document.activeElement === document.body && lead())

  navigation.onChange((_to, from) => {
    // Screen readers announce the first screen by themselves, as a page that has opened.
    isNew = !!from
    void nextTick(lead)
  })
  afterWindows(lead)
  // The side menu gives the focus back in the same way.
  document.addEventListener('ionDidClose', () => setTimeout(lead))
}
