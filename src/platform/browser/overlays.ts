import { createAnimation } from '../ionic'
import { keepTapsOff } from '../quickTaps'
import { ionicBackButton } from './backButton'

/** Ionic's windows, loaded apart from the first screen. */
export { actionSheetController, alertController, modalController, toastController } from '../ionic'

/** Ionic's own priority is 100. It looks at the last overlay only, which may be a notice that lets the press through. */
const ABOVE_IONIC = 101

interface Overlay {
  onDidDismiss<Data>(): Promise<{ data?: Data; role?: string }>
}

/** Resolves when the overlay has gone. Until then, the phone's back button is its own; of several, the last one's. */
export async function untilGone<Data>(
  overlay: Overlay,
  back: () => void,
): Promise<{ data?: Data; role?: string }> {
  const release = ionicBackButton().register(ABOVE_IONIC, back)
  return overlay.onDidDismiss<Data>().finally(release)
}

const screen = () => document.getElementById('ion-view-container-root')

/** When one window closes while another opens, Ionic would leave the screen hidden from screen readers for good. */
function giveScreenBack(): void {
  if (document.querySelector('ion-modal, ion-alert, ion-action-sheet')) return
  screen()?.removeAttribute('aria-hidden')
}

/** Marks a window that is closing, so that others can ignore it. */
const markLeaving = ({ target }: Event) => (target as HTMLElement).setAttribute('data-leaving', '')

const quick = (milliseconds: number) =>
  createAnimation().duration(milliseconds).easing('cubic-bezier(0.32, 0.72, 0, 1)')
const part = (window: HTMLElement, selector: string) =>
  createAnimation().addElement(window.shadowRoot!.querySelector(selector)!)

/** A window fades in where it stays: people read it sooner than one that comes from below. */
export const riseIn = (window: HTMLElement) =>
  quick(250).addAnimation([
    part(window, 'ion-backdrop').fromTo('opacity', 0, 'var(--backdrop-opacity)'),
    part(window, '.modal-wrapper').fromTo('opacity', 0.01, 1).fromTo('transform', 'translateY(4rem)', 'none'),
  ])

/**
 * Ends before taps count again. What was chosen in the window holds once it has gone: an earlier tap on "Charge" would
 * still charge the last card.
 */
export const sinkAway = (window: HTMLElement) =>
  quick(200).addAnimation([
    part(window, 'ion-backdrop').fromTo('opacity', 'var(--backdrop-opacity)', 0),
    part(window, '.modal-wrapper').fromTo('transform', 'none', 'translateY(100%)'),
  ])

const fullWindows = new Set<EventTarget>()

/** Below a full window nothing is seen, and drawing it would slow every tap down. */
function coverScreen({ target, type }: Event): void {
  if (!(target as HTMLElement).matches('.window')) return
  if (type === 'ionModalDidPresent') fullWindows.add(target!)
  else fullWindows.delete(target!)
  screen()?.style.setProperty('visibility', fullWindows.size ? 'hidden' : '')
}

document.addEventListener('ionModalDidPresent', coverScreen)
document.addEventListener('ionModalWillDismiss', coverScreen)

for (const kind of ['Modal', 'Alert', 'ActionSheet']) {
  document.addEventListener(`ion${kind}WillPresent`, keepTapsOff)
  document.addEventListener(`ion${kind}WillDismiss`, keepTapsOff)
  document.addEventListener(`ion${kind}WillDismiss`, markLeaving)
  // The window leaves the page right after it has told so.
  document.addEventListener(`ion${kind}DidDismiss`, () => queueMicrotask(giveScreenBack))
}
