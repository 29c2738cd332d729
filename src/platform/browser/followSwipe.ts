import { wantsLessMotion } from '../motion'

/** Pixels after which a finger has told where it goes. */
const TELLING = 8
/** Pixels, and pixels in a millisecond, from which on a short swipe is meant. */
const [SHORT, FAST] = [40, 0.3]

const scrolls = (part: EventTarget) =>
  part instanceof Element &&
  part.scrollHeight > part.clientHeight &&
  /auto|scroll/.test(getComputedStyle(part).overflowY)

/**
 * A sheet follows the finger that draws it down, and goes with it. A finger on what scrolls only scrolls: whoever comes
 * back to the top of a list keeps what they have chosen there.
 */
export function followSwipe(window: HTMLIonModalElement): void {
  const begin = (start: TouchEvent) => {
    if (start.touches.length === 1 && !start.composedPath().some(scrolls)) follow(window, start)
  }
  window.addEventListener('touchstart', begin, { passive: true })
}

function follow(window: HTMLIonModalElement, start: TouchEvent): void {
  const sheet = window.shadowRoot!.querySelector<HTMLElement>('.modal-wrapper')!
  const { clientX, clientY } = start.touches[0]!
  const over = new AbortController()
  let isSwipe = false
  let way = 0

  function move({ touches }: TouchEvent): void {
    const aside = Math.abs(touches[0]!.clientX - clientX)
    way = touches[0]!.clientY - clientY
    if (!isSwipe && Math.max(aside, Math.abs(way)) < TELLING) return
    isSwipe ||= way > aside
    if (isSwipe) sheet.style.translate = `0 ${Math.max(0, way)}px`
    else over.abort()
  }

  async function end({ timeStamp, type }: TouchEvent): Promise<void> {
    over.abort()
    if (!isSwipe) return
    const isFast = way > SHORT && way > FAST * (timeStamp - start.timeStamp)
    const isMeant = type === 'touchend' && (isFast || way > sheet.offsetHeight / 3)
    if (isMeant && (await window.dismiss(undefined, 'backdrop'))) return
    const from = sheet.style.translate
    sheet.style.translate = ''
    sheet.animate({ translate: [from, '0'] }, wantsLessMotion() ? 0 : 200)
  }

  // What the finger lies on may go meanwhile: then nobody but that hears of it.
  const part = start.target as HTMLElement
  const options = { passive: true, signal: over.signal }
  part.addEventListener('touchmove', move, options)
  part.addEventListener('touchend', end, options)
  part.addEventListener('touchcancel', end, options)
}
