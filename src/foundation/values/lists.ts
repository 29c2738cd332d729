import { deepEqual } from './copy'

/** What decides whether an element is a repeat: the record's property, or else the whole element. */
function markOf(element: unknown, property: string | undefined): unknown {
  return property && typeof element === 'object' && element !== null
    ? Reflect.get(element, property)
    : element
}

/**
 * The list without repeats: elements that are the same value, or have the same value under `property`. What is no list
 * comes back as it is, here and below: backend fields may be missing.
 */
export function uniqueArray<Element>(list: readonly Element[], property?: string): Element[]
export function uniqueArray<Other>(list: Other, property?: string): Other
export function uniqueArray(list: unknown, property?: string): unknown {
  if (!Array.isArray(list)) return list
  const firsts = new Map<unknown, unknown>()
  for (const element of list) {
    const mark = markOf(element, property)
    if (!firsts.has(mark)) firsts.set(mark, element)
  }
  return [...firsts.values()]
}

export function shallowUniqueArray<Element>(list: readonly Element[]): Element[]
export function shallowUniqueArray<Other>(list: Other): Other
export function shallowUniqueArray(list: unknown): unknown {
  return uniqueArray(list)
}

/** Like `uniqueArray`, but records with the same content count as the same. `false` leaves the list alone. */
export function unique<Element>(list: readonly Element[], property?: string | false): Element[]
export function unique<Other>(list: Other, property?: string | false): Other
export function unique(list: unknown, property?: string | false): unknown {
  if (property === false || !Array.isArray(list)) return list
  const seen: unknown[] = []
  return list.filter((element) => {
    const mark = markOf(element, property)
    const isNew = !seen.some((earlier) => deepEqual(earlier, mark))
    if (isNew) seen.push(mark)
    return isNew
  })
}

/** Ids arrive as numbers from the backend and as texts from addresses. */
export function idFilterComparator(a: unknown, b: unknown): boolean {
  return String(a) === String(b)
}

/** The list with `entry` in it once, or without it. */
export function toggled<Element>(list: readonly Element[], entry: Element, wanted: boolean): Element[] {
  const others = list.filter((other) => other !== entry)
  return wanted ? [...others, entry] : others
}

/** Whether exactly one element is active. */
export function oneActive(list: readonly { isActive?: boolean }[]): boolean {
  return list.filter((element) => element.isActive === true).length === 1
}

/** `count` whole numbers from `start` on. */
export function getTimes(start: number, count = 0): number[] {
  return Array.from({ length: Math.max(count, 0) }, (_, index) => start + index)
}

export function sumOf<Entry>(entries: readonly Entry[], amountOf: (entry: Entry) => number): number {
  return entries.reduce((sum, entry) => sum + amountOf(entry), 0)
}

/** The quantities of all entries with the same key together. Those without a key don't count. */
export function unitsBy<Entry extends { readonly quantity: number }>(
  entries: readonly Entry[],
  keyOf: (entry: Entry) => number | null | undefined,
): Map<number, number> {
  const units = new Map<number, number>()
  for (const entry of entries) {
    const key = keyOf(entry)
    if (key != null) units.set(key, (units.get(key) ?? 0) + entry.quantity)
  }
  return units
}
