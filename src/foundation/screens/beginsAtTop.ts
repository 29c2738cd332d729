import { watch, type Ref } from 'vue'

/** Scrolls up to `start` when the screen changes to another `view`. */
export function beginsAtTop(view: () => unknown, start: Readonly<Ref<HTMLElement | null>>): void {
  watch(
    view,
    () => {
      const list = start.value?.parentElement
      // Where the header scrolls with the list, the top of the list may lie above the screen.
      if (list && start.value.getBoundingClientRect().top < Math.max(0, list.getBoundingClientRect().top))
        start.value.scrollIntoView()
    },
    { flush: 'post' },
  )
}
