import { computed, onBeforeUnmount, onMounted, ref, watch, type ComputedRef, type Ref } from 'vue'

/**
 * Those of many rows that are drawn: the `first` ones, then one more in each frame, until there is a screen more than
 * people see: no thumb passes a row in a frame. `end` stands behind them, in what scrolls.
 */
export function useDrawnRows<Row>(
  rows: () => readonly Row[],
  end: Readonly<Ref<Element | null>>,
  first: number,
): ComputedRef<readonly Row[]> {
  const drawn = ref(first)
  let observer: IntersectionObserver | undefined

  function draw(entries: readonly IntersectionObserverEntry[]): void {
    if (entries.at(-1)!.isIntersecting && drawn.value < rows().length) drawn.value += 1
  }

  /** What is observed anew tells at once whether it is near. */
  function look(): void {
    if (!observer || !end.value) return
    observer.unobserve(end.value)
    observer.observe(end.value)
  }

  onMounted(() => {
    observer = new IntersectionObserver(draw, { root: end.value!.parentElement, rootMargin: '100%' })
    look()
  })
  watch([drawn, () => rows().length], look, { flush: 'post' })
  onBeforeUnmount(() => observer?.disconnect())
  return computed(() => rows().slice(0, drawn.value))
}
