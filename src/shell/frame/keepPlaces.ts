import { watch, type Ref } from 'vue'
import type { Navigation, Visit } from '../../foundation/navigation/Navigation'

/** Milliseconds for which a list may still grow until it is long enough. */
const PATIENCE = 2_000

/** What scrolls on a screen: its content, or the whole screen where there is little room. */
const scrollerOf = (place: HTMLElement): Element | undefined =>
  [...place.querySelectorAll('.content, .screen')].find(
    (part) => part.scrollHeight > part.clientHeight && getComputedStyle(part).overflowY === 'auto',
  )

/** Shows a screen where people left it when they come back to it. A new one begins at its top. */
export function keepPlaces(navigation: Navigation, place: Readonly<Ref<HTMLElement | null>>): void {
  const left = new WeakMap<Visit, number>()
  let stop = () => {}

  const bringBack = (top: number) => {
    const user = new AbortController()
    const end = performance.now() + PATIENCE
    stop = () => user.abort()
    // From the first touch on, people scroll for themselves.
    for (const touch of ['pointerdown', 'wheel', 'keydown'])
      addEventListener(touch, stop, { capture: true, passive: true, signal: user.signal })
    const scroll = () => {
      if (user.signal.aborted || !place.value) return
      const scroller = scrollerOf(place.value)
      scroller?.scrollTo(0, top)
      if ((scroller?.scrollTop ?? 0) >= top - 1 || performance.now() > end) stop()
      else requestAnimationFrame(scroll)
    }
    scroll()
  }

  watch(
    () => navigation.current,
    (_to, from) => {
      stop()
      if (from && place.value) left.set(from, scrollerOf(place.value)?.scrollTop ?? 0)
    },
  )
  watch(
    () => navigation.current,
    (to) => {
      const top = to && left.get(to)
      if (top) bringBack(top)
    },
    { flush: 'post' },
  )
}
