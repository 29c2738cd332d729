import { toastController } from './overlays'

/** Where Ionic puts the first of its windows. */
const WINDOWS = 20_000

/** Shows a short message just above the buttons at the foot, and follows them when they move. */
export async function showNotice(message: string, duration: number): Promise<void> {
  const notice = await toastController.create({ message, duration, position: 'bottom', cssClass: 'notice' })
  // A window that opens later has nothing to do with the notice, and comes above it.
  notice.style.setProperty('z-index', String(WINDOWS + notice.overlayIndex), 'important')
  // Escape closes the last window of the page. A notice in that place would keep it from doing so.
  notice.parentElement?.prepend(notice)
  function stayAboveFoot(): void {
    notice.style.height = `${footTop()}px`
    if (notice.isConnected) requestAnimationFrame(stayAboveFoot)
  }
  stayAboveFoot()
  await notice.present()
}

/** The buttons at the foot of the top window, or of the screen; else the end of the page. */
function footTop(): number {
  const top = [...document.querySelectorAll('ion-modal:not([data-leaving])')].at(-1) ?? null
  const tops = [...document.querySelectorAll<HTMLElement>('footer, footer button > *, aside')]
    .filter((part) => part.offsetHeight && part.closest('ion-modal') === top)
    .map((part) => part.getBoundingClientRect().top)
  // Never above the middle of the page, however high large text makes the foot.
  return Math.max(innerHeight / 2, Math.min(innerHeight, ...tops))
}
