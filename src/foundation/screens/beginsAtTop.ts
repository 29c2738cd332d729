import { watch, type Ref } from 'vue'

/** Each `view` of a screen begins at its top, where `start` stands. One that changes keeps its place. */
export function beginsAtTop(view: () => unknown, start: Readonly<Ref<HTMLElement | null>>): void {
  watch(
    view,
    () => {
      const list = start.value?.parentElement
      // Where the head leaves with the list, the list begins above the screen.
      if (list && start.value.getBoundingClientRect().top < Math.max(0, list.getBoundingClientRect().top))
        start.value.scrollIntoView()
    },
    { flush: 'post' },
  )
}
