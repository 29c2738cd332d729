/** An independent copy of records, lists, sets and dates at every depth. Reactive records come out plain. */
export function deepClone<Value>(value: Value): Value
export function deepClone(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value
  if (value instanceof Date) return new Date(value)
  if (value instanceof Set) return new Set(value)
  if (Array.isArray(value)) return value.map((element) => deepClone(element))
  const copy: Record<string, unknown> = {}
  for (const [name, part] of Object.entries(value)) {
    // Assigning `__proto__` would change what the copy inherits.
    if (name !== '__proto__') copy[name] = deepClone(part)
  }
  return copy
}

/** Writes the properties of each source onto the target, the last one winning. Absent ones are skipped. */
export function extend<Target extends object, Source extends object>(
  target: Target | null | undefined,
  ...sources: (Source | null | undefined)[]
): Target & Partial<Source>
export function extend(target: object | null | undefined, ...sources: unknown[]): unknown {
  return Object.assign(target ?? {}, ...sources)
}

/**
 * Whether two values hold the same records, lists, sets, maps and dates, whoever made them and in whatever order of
 * properties.
 */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false
  if (Object.getPrototypeOf(a) !== Object.getPrototypeOf(b)) return false
  if (a instanceof Date) return Object.is(a.getTime(), (b as Date).getTime())
  if (a instanceof Map || a instanceof Set) return deepEqual([...a], [...(b as typeof a)])
  const entries = Object.entries(a)
  return (
    entries.length === Object.keys(b).length &&
    entries.every(([key, part]) => Object.hasOwn(b, key) && deepEqual(part, Reflect.get(b, key)))
  )
}

/**
 * The value as it was while the new one says the same. Answers come again and again, mostly with no news: Vue then sees
 * no change, and nothing that follows from them is made anew.
 */
export const renew = <Value>(before: unknown, now: Value): Value =>
  deepEqual(before, now) ? (before as Value) : now
