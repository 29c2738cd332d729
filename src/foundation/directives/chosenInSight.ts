import type { Directive } from 'vue'

/** What each row has shown, and where that stood. */
const shown = new WeakMap<Element, { chosen: Element; start: number }>()

function show(row: HTMLElement): void {
  const chosen = row.querySelector<HTMLElement>('[aria-pressed=true], [aria-current=true]')
  // In a window that is yet to come, nothing has a width.
  if (!chosen || !row.clientWidth) return
  // People who have scrolled on since stay where they are, unless others have come before what they chose.
  const start = chosen.offsetLeft
  const last = shown.get(row)
  if (last?.chosen === chosen && last.start === start) return
  shown.set(row, { chosen, start })
  const [around, own] = [row.getBoundingClientRect(), chosen.getBoundingClientRect()]
  row.scrollLeft += own.left + own.width / 2 - (around.left + around.width / 2)
}

/** A row that runs off the edge begins with what is chosen in it. */
export const vChosenInSight: Directive<HTMLElement> = {
  mounted: (row) => new ResizeObserver(() => show(row)).observe(row),
  updated: show,
}
