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

/**
 * Who taps twice on a button that goes with its own press doesn't mean what has come in its place: the next dish, one that
 * was just taken away, or the button that pays.
 */
export function keepSecondTapsOff(): void {
  const afterPress = (button: Element | null) => button?.isConnected === false && keepTapsOff()
  const watch = ({ target }: Event) => setTimeout(afterPress, 0, (target as Element).closest('button'))
  document.addEventListener('click', watch, true)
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
