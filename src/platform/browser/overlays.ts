/** Ionic's windows, loaded apart from the first screen. */
export { actionSheetController, alertController, modalController, toastController } from '@ionic/vue'

/** Where a window goes while another one comes, Ionic leaves the screen hidden from screen readers for good. */
function giveScreenBack(): void {
  if (document.querySelector('ion-modal, ion-alert, ion-action-sheet')) return
  document.getElementById('ion-view-container-root')?.removeAttribute('aria-hidden')
}

for (const kind of ['Modal', 'Alert', 'ActionSheet'])
  // The window leaves the page right after it has told so.
  document.addEventListener(`ion${kind}DidDismiss`, () => queueMicrotask(giveScreenBack))
