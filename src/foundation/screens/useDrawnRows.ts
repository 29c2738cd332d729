import { computed, onBeforeUnmount, onMounted, ref, watch, type ComputedRef, type Ref } from 'vue'
import { useLastTime } from './useLastTime'

/**
 * The drawn rows of a long list: the `first` ones, then one more in each frame, until there is a screen more than
 * people see. Nobody scrolls faster than that. `end` stands behind the rows, in what scrolls. `more` asks for further
 * rows when the last one is drawn, again after each answer as long as there is room; the list that comes must be a new
 * one.
 */
export function useDrawnRows<Row>(
  rows: () => readonly Row[],
  end: Readonly<Ref<Element | null>>,
  { first, more }: { first: number; more?: () => unknown },
): ComputedRef<readonly Row[]> {
  const drawn: Ref<number> = ref(useLastTime(() => drawn.value) ?? first)
  let observer: IntersectionObserver | undefined

  function draw(entries: readonly IntersectionObserverEntry[]): void {
    if (!entries.at(-1)!.isIntersecting) return
    if (drawn.value < rows().length) drawn.value += 1
    else more?.()
  }

  /** Observes the end anew, which tells at once whether it is near. */
  function look(): void {
    if (!observer || !end.value) return
    observer.unobserve(end.value)
    observer.observe(end.value)
  }

  /** The first rows show before anybody asks how the screen scrolls. */
  function begin(): void {
    observer?.disconnect()
    if (!end.value) return
    observer = new IntersectionObserver(draw, { root: scrollerOf(end.value), rootMargin: '100%' })
    look()
  }

  onMounted(() => {
    requestAnimationFrame(begin)
    addEventListener('resize', begin)
  })
  watch([drawn, rows], look, { flush: 'post' })
  onBeforeUnmount(() => {
    observer?.disconnect()
    removeEventListener('resize', begin)
  })
  return computed(() => rows().slice(0, drawn.value))
}

/** On a small phone, above the keyboard and with large text, a screen scrolls as a whole: its content is no frame then. */
function scrollerOf({ parentElement: parent }: Element): Element | null {
  return parent && getComputedStyle(parent).overflowY === 'visible' ? scrollerOf(parent) : parent
}
