import type { Directive } from 'vue'

const STEP = 0.1
const LAYOUT_TIME = 100

/** `v-reduce-font="1.4"` shrinks the text of the parent's box, from that size in rem on, until it fits. */
export const vReduceFont: Directive<HTMLElement, number> = {
  mounted(element, { value }) {
    setTimeout(() => {
      const box = element.parentElement
      if (!box) return
      let size = value
      while (size > STEP && box.scrollHeight > box.clientHeight) {
        size -= STEP
        box.style.fontSize = box.style.lineHeight = `${size}rem`
      }
    }, LAYOUT_TIME)
  },
}
