import type { Navigation, Visit } from '../../foundation/navigation/Navigation'
import { leadTo } from './leadToHeadings'

/** Milliseconds after which people read what is there, and nothing may move any more. */
const PATIENCE = 5_000

const CONTROLS = 'main :is(button, a)'

/** What may scroll on a screen: its content, or the whole screen where there is little room. */
const scrollers = () => [...document.querySelectorAll('main :is(.content, .screen)')]

/** Where people are on a screen: how far they have scrolled, and where the control lies that has the focus. */
const placeNow = () => ({
  top: Math.max(0, ...scrollers().map(({ scrollTop }) => scrollTop)),
  focus: document.activeElement?.closest(CONTROLS)?.getBoundingClientRect(),
})

const controlAt = ({ x, y }: DOMRect) =>
  [...document.querySelectorAll(CONTROLS)].find((control) => {
    const its = control.getBoundingClientRect()
    return Math.hypot(its.x - x, its.y - y) < 1
  })

/**
 * Shows a screen where people left it when they come back to it, and gives the focus to the control that led them on. A
 * new screen begins at its top.
 */
export function scrollBack(navigation: Navigation): void {
  const places = new WeakMap<Visit, ReturnType<typeof placeNow>>()
  let patience: ReturnType<typeof setTimeout> | undefined

  /** Brings people as near to their place as the screen allows by now. True: they are there. */
  const comeCloser = ({ focus, top }: ReturnType<typeof placeNow>): boolean => {
    for (const scroller of scrollers()) scroller.scrollTop = top
    if (placeNow().top < top) return false
    const control = focus && controlAt(focus)
    // A window or a field that has taken the focus meanwhile keeps it.
    if (document.activeElement?.matches('body, main :is(h1, h2)')) leadTo(control)
    return !focus || control !== undefined
  }
  // The screen may come bit by bit, and some lists draw their rows only once they have scrolled.
  const content = new MutationObserver(() => comeCloser(places.get(navigation.current!)!) && stop())
  const stop = () => content.disconnect()
  // People who touch the screen meanwhile scroll for themselves.
  for (const touch of ['pointerdown', 'wheel', 'keydown'])
    addEventListener(touch, stop, { capture: true, passive: true })

  navigation.onChange((to, from) => {
    if (from) places.set(from, placeNow())
    stop()
    clearTimeout(patience)
    if (!places.has(to)) return
    content.observe(document.querySelector('main')!, { childList: true, subtree: true })
    patience = setTimeout(stop, PATIENCE)
  })
}
