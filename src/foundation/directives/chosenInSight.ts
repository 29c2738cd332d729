import type { Directive } from 'vue'

const shown = new WeakMap<Element, Element>()

function show(row: HTMLElement): void {
  const chosen = row.querySelector('[aria-pressed=true], [aria-current=true]')
  // People who have scrolled on since stay where they are. In a window that is yet to come, nothing has a width.
  if (!chosen || shown.get(row) === chosen || !row.clientWidth) return
  shown.set(row, chosen)
  const [around, own] = [row.getBoundingClientRect(), chosen.getBoundingClientRect()]
  row.scrollLeft += own.left + own.width / 2 - (around.left + around.width / 2)
}

/** A row that runs off the edge begins with what is chosen in it. */
export const vChosenInSight: Directive<HTMLElement> = {
  mounted: (row) => new ResizeObserver(() => show(row)).observe(row),
  updated: show,
}
