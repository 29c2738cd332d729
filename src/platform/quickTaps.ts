/** Milliseconds within which a second tap belongs to the first one, and isn't meant for what has come to lie below the finger. */
export const DOUBLE_TAP = 400
/** Milliseconds that people need to see what has come. A tap within them was aimed at what was there before. */
const REACTION = 250
/** Pixels within which two taps are in the same place. */
const SAME_PLACE = 16
/** Milliseconds after the last tap that counted, after which somebody who still taps has seen what came, and wants it. */
const SEEN = 1200
/** A button that pays takes no tap within so many milliseconds and pixels of another: even slow fingers tap twice. */
const PAYS = { after: 600, apart: 100 }

/** What a tap is meant for: a control, else the screen or the window. Where a window leaves, it is what comes there. */
const MEANT = 'label, button, a, main > *, ion-app > :not([data-leaving])'

let rest: ReturnType<typeof setTimeout> | undefined
/** The moment from which taps count again. A busy phone may tell of earlier ones only later. */
let standsSince = 0

/**
 * Ignores taps for a moment, since a screen or a window has come or gone. They were meant for what was there before,
 * and a button that pays may lie there now. Scrolling and swiping work at once.
 */
export function keepTapsOff(): void {
  const app = document.querySelector('ion-app')!
  // Walks wait for this mark to go, as people wait for a screen to stand.
  app.setAttribute('data-taps', 'off')
  standsSince = Infinity
  clearTimeout(rest)
  rest = setTimeout(() => {
    standsSince = performance.now()
    app.removeAttribute('data-taps')
  }, REACTION)
}

/**
 * Ignores quick taps in one place once something else has come to lie there, such as the next dish or a button that
 * pays: they were meant for what was there at the first tap. Taps elsewhere, and after a scroll, begin anew.
 */
export function dropStrayTaps(): void {
  const never = { x: -Infinity, y: 0, touched: -Infinity, heard: -Infinity, control: null as Element | null }
  /** The last tap that counted. */
  let counted = never
  /** The last tap, whether it counted or not. */
  let last = never
  let isStray = false

  const judge = ({ clientX: x, clientY: y, timeStamp: touched, target }: PointerEvent) => {
    const button = target as Element
    const tap = { x, y, touched, heard: performance.now(), control: button.closest(MEANT) }
    // A busy phone hears of a tap late, and has shown nothing new meanwhile.
    const since = (one: typeof never) => Math.min(touched - one.touched, tap.heard - one.heard)
    const pays = button.closest('[data-pays]') !== null
    const isNear = (one: typeof never) => Math.hypot(x - one.x, y - one.y) < (pays ? PAYS.apart : SAME_PLACE)
    // In the place of the last tap, a button that pays ignores taps for longer on a new screen.
    const isEarly = touched < standsSince + (pays && isNear(last) ? DOUBLE_TAP - REACTION : 0)
    const isHurried = since(last) < (pays ? PAYS.after : DOUBLE_TAP)
    const isOther = (one: typeof never) => isNear(one) && !one.control?.contains(button)
    const meetsOther = isHurried && (isOther(counted) || (pays && isOther(last)))
    isStray = isEarly || (meetsOther && (pays || since(counted) < SEEN))
    if (!isStray) counted = tap
    last = tap
  }
  const drop = (press: MouseEvent) => {
    // A messenger or a captcha above the app takes its own taps.
    if (!(press.target as Element).closest('ion-app')) return
    // Keys and screen readers press without a place on the page, and so without a count.
    if (!press.detail || !(isStray || press.timeStamp < standsSince)) return
    // Keeps the focus where it is, so that people can go on typing.
    press.preventDefault()
    press.stopImmediatePropagation()
  }
  addEventListener('pointerdown', judge, true)
  addEventListener('pointercancel', () => (counted = last = never), true)
  addEventListener('mousedown', drop, true)
  addEventListener('click', drop, true)
}
