/*
 * Turns the measurements of several runs into the lines of the report, with the app's median
 * beside the yardstick's and a mark for whether the goal is reached. Script size and memory have a
 * fixed limit here, while the timings may take a multiple of the yardstick's time, which each
 * screen sets. A timing for which the screen sets no multiple gets no row.
 */
import type { Screen } from './screens'

/** What is measured of a page, in the order of the report. How long something may take stands with each screen. */
export const figures = {
  useful: { title: 'first useful screen', unit: 'ms' },
  script: { title: 'script at start, gzipped', unit: 'kB', most: 250 },
  tap: { title: 'tap until its result shows', unit: 'ms' },
  frame: { title: 'longest frame while scrolling', unit: 'ms' },
  heap: { title: 'memory', unit: 'MB', most: 10 },
} satisfies Record<string, { title: string; unit: string; most?: number }>

export type Figure = keyof typeof figures
export type Measured = Partial<Record<Figure, number>>

/** The highest figures that are accepted. */
interface Goal {
  most?: number
  /** The yardstick's own figure. */
  times?: number
}

export function median(values: readonly number[]): number {
  const sorted = values.toSorted((a, b) => a - b)
  // An odd count takes the middle value twice, an even count the two in the middle: of four
  // values, those at places 1 and 2. An empty list gives NaN.
  return ((sorted[(sorted.length - 1) >> 1] ?? NaN) + (sorted[sorted.length >> 1] ?? NaN)) / 2
}

/** One screen's part of the report, from several runs of each page. */
export function report(
  { name, atMost }: Pick<Screen, 'name' | 'atMost'>,
  app: readonly Measured[],
  yardstick: readonly Measured[],
): string {
  const times: Partial<Record<Figure, number>> = atMost
  const rows = (Object.keys(figures) as Figure[]).flatMap((figure) => {
    const { title, unit, ...goal } = figures[figure]
    // A run without the figure adds nothing to the list, so a figure that no run of the app has
    // becomes NaN and its row is left out.
    const [ours, plain] = [app, yardstick].map((runs) => median(runs.flatMap((run) => run[figure] ?? [])))
    const hasGoal = 'most' in goal || figure in times
    return Number.isNaN(ours) || !hasGoal
      ? []
      : [line(title, unit, ours!, plain!, { ...goal, times: times[figure] })]
  })
  return [heading(name), ...rows].join('\n')
}

export const heading = (name: string) =>
  `\n${name.padEnd(34)}${'app'.padStart(10)}${'yardstick'.padStart(12)}${'ratio'.padStart(8)}`

export function line(
  title: string,
  unit: string,
  ours: number,
  plain: number,
  { most, times }: Goal,
): string {
  const ratio = ours / plain
  // A ratio of NaN fails the comparison even with Infinity, so a yardstick without a figure leads
  // to ✗.
  const reached = ours <= (most ?? Infinity) && ratio <= (times ?? Infinity)
  const aim = most ? `${most} ${unit}` : `${times} ×`
  const shown = (value: number) => `${value.toFixed(value < 10 ? 1 : 0)} ${unit}`
  return `  ${title.padEnd(32)}${shown(ours).padStart(10)}${shown(plain).padStart(12)}${ratio.toFixed(2).padStart(8)}  ${reached ? '✓' : '✗'} at most ${aim}`
}
