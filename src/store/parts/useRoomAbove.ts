import { onBeforeUnmount, onMounted, onUpdated, ref, type Ref } from 'vue'

/** How far below the top of its scrolling parent an element stands, however what is above it grows. */
export function useRoomAbove(element: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<number>> {
  const room = ref(0)
  const observer = new ResizeObserver(() => measure())

  function measure(): void {
    const scroller = element.value?.parentElement
    if (!scroller) return
    for (const sibling of scroller.children) {
      if (sibling === element.value) break
      observer.observe(sibling)
    }
    const { top } = element.value.getBoundingClientRect()
    room.value = Math.round(top - scroller.getBoundingClientRect().top + scroller.scrollTop)
  }

  onMounted(measure)
  onUpdated(measure)
  onBeforeUnmount(() => observer.disconnect())
  return room
}
