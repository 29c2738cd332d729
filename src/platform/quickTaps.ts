/** Milliseconds within which a second tap belongs to the first one, and isn't meant for what has come to lie below the finger. */
export const DOUBLE_TAP = 400

const presses = ['pointerdown', 'mousedown', 'click']
let rest: ReturnType<typeof setTimeout> | undefined

/**
 * Quick taps were meant for what was there when they began, not for what a screen or a window brings below the finger, or
 * uncovers when it leaves: a button that pays may lie there. They do nothing until the finger rests. A finger that scrolls
 * or swipes does so at once.
 */
export function keepTapsOff(): void {
  const app = document.querySelector('ion-app')!
  // Walks wait for this mark to go, as people wait for a screen to stand.
  app.setAttribute('data-taps', 'off')
  for (const press of presses) app.addEventListener(press, drop, true)
  clearTimeout(rest)
  rest = setTimeout(() => {
    app.removeAttribute('data-taps')
    for (const press of presses) app.removeEventListener(press, drop, true)
  }, DOUBLE_TAP)
}

/** Pixels within which two taps are in the same place. */
const SAME_PLACE = 16

/**
 * Who taps twice in one place means what was there: not the next dish, which has moved up, nor a choice that was just
 * taken away, nor the button that pays.
 */
export function keepSecondTapsOff(): void {
  let pressed: Element | null = null
  let last = { clientX: 0, clientY: 0, timeStamp: -Infinity }
  const judge = (tap: PointerEvent) => {
    const way = Math.hypot(tap.clientX - last.clientX, tap.clientY - last.clientY)
    const isSecond = way < SAME_PLACE && tap.timeStamp - last.timeStamp < DOUBLE_TAP
    const target = tap.target as Element
    if (!isSecond) pressed = target.closest('label, button, a')
    else if (pressed && !pressed.contains(target)) keepTapsOff()
    last = tap
  }
  addEventListener('pointerdown', judge, true)
}

function drop(event: Event): void {
  if (event.type === 'pointerdown') keepTapsOff()
  // Keys and screen readers press without a place on the page, and so without a count.
  else if ((event as MouseEvent).detail) {
    // Whoever types goes on.
    event.preventDefault()
    event.stopImmediatePropagation()
  }
}
