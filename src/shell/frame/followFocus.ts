import { afterWindows, leadTo, windows } from './leadToHeadings'

const frame = '#ion-view-container-root'
/** Controls that take the focus. Fields aren't among them: they would open the phone's keyboard. */
const controls = 'button:not(:disabled), a[href], [role=switch], [tabindex="0"]'

/** The parts that an element lies in, from the smallest on, and its place in each. */
function wayTo(element: Element, room: Element) {
  const way: { part: Element; place: number }[] = []
  for (let at = element; at !== room && at.parentElement; at = at.parentElement)
    way.push({ part: at.parentElement, place: [...at.parentElement.children].indexOf(at) })
  return way
}

const firstIn = (part: Element) => (part.matches(controls) ? part : part.querySelector(controls))

/** The control to go on at when another one has gone: the next one in its place, else the first of its group. */
function nextOn(way: ReturnType<typeof wayTo>): Element | null {
  for (const { part, place } of way) {
    if (!part.isConnected) continue
    // A whole screen is no group.
    if (part.matches(`.content, .screen, main, ${frame}, ${windows}`)) return null
    const next = [...part.children].slice(place).map(firstIn).find(Boolean) ?? firstIn(part)
    if (next) return next
  }
  return null
}

/**
 * Keeps the focus near a button that disappears when it is pressed, or behind the window that it has opened. Browsers
 * would send keyboards and screen readers to the top of the page.
 */
export function followFocus(): void {
  /** What had the focus last, on the screen and in each window. */
  const last = new WeakMap<Element, { control: Element; way: ReturnType<typeof wayTo> }>()

  // Whoever taps needs no ring around what has the focus.
  const note = (isTap: boolean) => () => document.documentElement.toggleAttribute('data-tapped', isTap)
  addEventListener('pointerdown', note(true), true)
  addEventListener('keydown', note(false), true)

  document.addEventListener('focusin', ({ target }) => {
    const control = target as Element
    const room = control.closest(`${windows}, ${frame}`)
    if (room && room !== control) last.set(room, { control, way: wayTo(control, room) })
    // Browsers don't scroll to a control of which a part shows already, such as a chip at the end of a row.
    if (control.matches(`:is(${controls}):focus-visible`))
      control.scrollIntoView({ block: 'nearest', inline: 'nearest' })
  })

  const goOn = () => {
    if (document.activeElement !== document.body) return
    const room = [...document.querySelectorAll(windows)].at(-1) ?? document.querySelector(frame)
    const left = room && last.get(room)
    if (!left || left.control.isConnected) return
    last.delete(room)
    leadTo(nextOn(left.way) ?? room.querySelector('h1, h2'))
  }
  new MutationObserver(goOn).observe(document.body, { childList: true, subtree: true })
  afterWindows(goOn)
}
