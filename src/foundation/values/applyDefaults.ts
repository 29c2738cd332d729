import { aNumber } from './reader'

type Plain = string | number | boolean | null

/** Lists and records are made by a function, so that no two records share one. It may read the fields before it. */
type Make<R, V> = (record: R) => V

/** A default that also replaces a present value, when that counts as missing. */
interface Replacing<R, V> {
  missing: (value: unknown) => boolean
  value: Make<R, V>
}

export type Defaults<R> = {
  readonly [K in keyof R]?: Extract<R[K], Plain> | Make<R, R[K]> | Replacing<R, R[K]>
}

/**
 * Completes a record of the backend. Only an absent key gets its default: one that was sent as `null`, `false`,
 * `0` or empty keeps its value. Defaults are worked out in the order of the table.
 */
export function applyDefaults<R extends object>(record: Partial<R>, defaults: Defaults<R>): R {
  const complete = { ...record } as R
  for (const key in defaults) {
    const value = complete[key]
    const given = defaults[key] as Plain | Make<R, R[typeof key]> | Replacing<R, R[typeof key]>
    const replacing = typeof given === 'object' && given !== null
    if (value !== undefined && !(replacing && given.missing(value))) continue
    const make = replacing ? given.value : given
    complete[key] = typeof make === 'function' ? make(complete) : (make as R[typeof key])
  }
  return complete
}

/**
 * Like `applyDefaults`, for defaults that need no working out. What was sent as `null` is missing here, too, and so is
 * anything else where a number belongs.
 */
export function fillGaps<R extends object>(defaults: R, record: { [K in keyof R]?: unknown } | null): R {
  const sent = Object.entries(record ?? {}).map(([name, value]) => {
    const isNumber = typeof defaults[name as keyof R] === 'number'
    return [name, isNumber ? aNumber.read(value) : value]
  })
  return {
    ...defaults,
    ...Object.fromEntries(sent.filter(([, value]) => value !== null && value !== undefined)),
  }
}

export const isFalse = (value: unknown): boolean => !value
export const isEmptyList = (value: unknown): boolean => !Array.isArray(value) || value.length === 0
