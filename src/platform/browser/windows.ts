import type { Windows } from '../platform'
import { noteArriving } from './arriving'
import { followSwipe } from './followSwipe'
import { windowContents } from './windowContents'

const dialogOf = (window: HTMLElement) => window.shadowRoot?.querySelector<HTMLElement>('[role=dialog]')

/** A window's heading tells screen readers what has opened. They take the name from the part that gets the focus. */
function nameByHeading(window: HTMLElement): void {
  const name = window.querySelector('h1, h2')?.textContent
  if (name) dialogOf(window)?.setAttribute('aria-label', name)
}

/** Moves the focus into a window once it is open: until then, Ionic holds it. People who type there already go on. */
function leadInto(window: HTMLElement): void {
  // A frame counts, too: `:focus` never finds one in which people type.
  const focused = document.activeElement
  const hasBegun = focused !== window && window.contains(focused)
  // With this attribute, the Tab key would leave a window that covers the screen, and not come back.
  window.removeAttribute('tabindex')
  const dialog = dialogOf(window)
  dialog?.setAttribute('tabindex', '-1')
  const first = window.querySelector<HTMLElement>('[autofocus]') ?? dialog
  if (!hasBegun) first?.focus()
}

/** Ionic would scroll to what gets the focus back, and the list would jump under a finger that scrolls already. */
function giveFocusBack(window: HTMLElement, opener: Element | null): void {
  if (!(opener instanceof HTMLElement) || document.activeElement !== window) return
  // Until it has this class, Ionic holds the focus in the window.
  window.classList.add('overlay-hidden')
  opener.focus({ preventScroll: true })
}

/**
 * People who have typed something, and tap beside the window or draw it down, want to close the keyboard, not the
 * window.
 */
function endsWriting(window: HTMLElement): boolean {
  const hasWritten = !!window.querySelector<HTMLInputElement>(':read-write:focus')?.value
  if (hasWritten) dialogOf(window)?.focus()
  return hasWritten
}

export function browserWindows(): Windows {
  const { delegate, contents } = windowContents()
  /** Windows on their way, which a second tap must not open again. */
  const coming = new Map<unknown, () => void>()

  return {
    contents,
    open<Answer>(
      component: Parameters<Windows['open']>[0],
      props: Record<string, unknown>,
      look: Parameters<Windows['open']>[2] = {},
    ) {
      const alreadyComing = coming.get(component)
      if (alreadyComing) return { answer: Promise.resolve(undefined), close: alreadyComing }
      const { full = false, dismissible = true, vanishes = false } = look
      const opener = document.activeElement
      const opened = import('./overlays').then(async ({ modalController, riseIn, sinkAway, untilGone }) => {
        const window = await modalController.create({
          component,
          componentProps: {
            ...props,
            onClose(answer?: Answer) {
              window.animated = !vanishes
              void window.dismiss(answer, 'answered')
            },
          },
          cssClass: full ? 'window' : `sheet modal-sheet ${dismissible ? 'swipes' : ''}`,
          async canDismiss(_data, role) {
            if (role === 'answered' || role === 'closed') return true
            if (role === 'backdrop' && endsWriting(window)) return false
            return typeof dismissible === 'function' ? dismissible() : dismissible
          },
          enterAnimation: riseIn,
          leaveAnimation: sinkAway,
        })
        window.delegate = delegate
        // The content is drawn once it has its place. Otherwise Ionic waits for two frames more.
        window.keepContentsMounted = true
        window.addEventListener('ionModalWillPresent', () => nameByHeading(window), { once: true })
        window.addEventListener('ionModalDidDismiss', () => giveFocusBack(window, opener), { once: true })
        // A tap beside the window doesn't take the focus, which tells whether people are typing.
        window.addEventListener('mousedown', (event) => event.target === window && event.preventDefault())
        if (!full && dismissible) followSwipe(window)
        const gone = untilGone<Answer>(window, () => void window.dismiss())
        await window.present()
        leadInto(window)
        return { window, gone }
      })
      noteArriving(opened)
      const close = () => void opened.then(({ window }) => window.dismiss(undefined, 'closed'))
      coming.set(component, close)
      const arrived = () => coming.delete(component)
      opened.then(arrived, arrived)
      return {
        answer: opened.then(async ({ gone }) => {
          const { data, role } = await gone
          return role === 'answered' ? data : undefined
        }),
        close,
      }
    },
  }
}
