/** Ionic's windows, loaded apart from the first screen. */
export { actionSheetController, alertController, modalController, toastController } from '../ionic'

/** Milliseconds within which a hurried finger taps again. */
const SECOND_TAP = 400

const screen = () => document.getElementById('ion-view-container-root')

/** Where a window goes while another one comes, Ionic leaves the screen hidden from screen readers for good. */
function giveScreenBack(): void {
  if (document.querySelector('ion-modal, ion-alert, ion-action-sheet')) return
  screen()?.removeAttribute('aria-hidden')
}

let rest = 0

/** A window that leaves lets taps through. The second of two quick ones was meant for it, not for what lies below. */
function keepTapsOffScreen(): void {
  screen()?.style.setProperty('pointer-events', 'none')
  clearTimeout(rest)
  rest = window.setTimeout(() => screen()?.style.removeProperty('pointer-events'), SECOND_TAP)
}

for (const kind of ['Modal', 'Alert', 'ActionSheet']) {
  document.addEventListener(`ion${kind}WillDismiss`, keepTapsOffScreen)
  // The window leaves the page right after it has told so.
  document.addEventListener(`ion${kind}DidDismiss`, () => queueMicrotask(giveScreenBack))
}
