import { onBeforeUnmount, onMounted, onUpdated, ref, type Ref } from 'vue'

/** How far below the top of its scrolling parent an element stands, however what is above it grows. */
export function useRoomAbove(element: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<number>> {
  const room = ref(0)
  const observer = new ResizeObserver(measure)
  // To observe something again counts as a change of it.
  const observed = new Set<Element>()

  function measure(): void {
    const scroller = element.value?.parentElement
    if (!scroller) return
    const { top } = element.value.getBoundingClientRect()
    room.value = Math.round(top - scroller.getBoundingClientRect().top + scroller.scrollTop)
  }

  function observeAll(): void {
    for (let above = element.value?.previousElementSibling; above; above = above.previousElementSibling)
      if (!observed.has(above)) {
        observed.add(above)
        observer.observe(above)
      }
  }

  onMounted(observeAll)
  onUpdated(observeAll)
  onBeforeUnmount(() => observer.disconnect())
  return room
}
