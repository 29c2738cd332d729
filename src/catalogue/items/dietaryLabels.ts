import type { DietaryLabelEntry } from '../records/menu'

/** Ids of dietary labels by whether they hold. */
export interface DietaryLabelLists {
  none: number[]
  contained: number[]
}

/** Labels of a modifier, or of all levels of an item together, in the order of names. */
export function dietaryLabelLists(
  entries: readonly DietaryLabelEntry[],
  names: ReadonlyMap<number, { name: string }>,
): DietaryLabelLists {
  const idsOf = (type: number) =>
    [...new Set(entries.filter((entry) => entry.type === type).map(({ id }) => id))].toSorted(byName(names))
  return { none: idsOf(0), contained: idsOf(1) }
}

/** Sorts ids by their names; unknown ones come last. */
export function byName(names: ReadonlyMap<number, { name: string }>): (a: number, b: number) => number {
  const nameOf = (id: number) => names.get(id)?.name ?? '\uffff'
  return (a, b) => nameOf(a).localeCompare(nameOf(b))
}
