import { wantsLessMotion } from '../motion'

/** Pixels after which it is clear in which direction a finger goes. */
const TELLING = 8
/** A swipe over more pixels than this, and at more pixels a millisecond, closes the sheet. */
const [SHORT, FAST] = [40, 0.3]

const scrolls = (part: EventTarget) =>
  part instanceof Element &&
  part.scrollHeight > part.clientHeight &&
  /auto|scroll/.test(getComputedStyle(part).overflowY)

/**
 * Lets a finger draw a sheet down to close it. On content that scrolls, a finger only scrolls, so that nobody loses
 * what they have chosen by scrolling back to the top.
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

  // The part below the finger may leave the page meanwhile. It still gets the events of the touch, but nothing else
  // does.
  const part = start.target as HTMLElement
  const options = { passive: true, signal: over.signal }
  part.addEventListener('touchmove', move, options)
  part.addEventListener('touchend', end, options)
  part.addEventListener('touchcancel', end, options)
}
