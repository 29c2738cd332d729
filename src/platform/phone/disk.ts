import { Preferences } from '@capacitor/preferences'
import { onFirstUse } from '../onFirstUse'
import type { Disk } from '../platform'
import { within } from '../within'

const KEY = 'values'
/** Milliseconds. */
const PATIENCE = 2_000

type Values = Map<string, unknown>

/**
 * Keeps all values as one in the phone's own storage, so that they are written as a whole or not at all. Only
 * `answers`, which the backend gives again, lie in the web view's database: a phone that runs out of room may empty
 * that.
 */
export function phoneDisk(answers: Disk): Disk {
  const diskOf = (key: string) => (key.startsWith('cache-') ? answers : values)
  let read = onFirstUse(readAll)

  async function change(make: (all: Values) => void): Promise<void> {
    const all = await read()
    make(all)
    try {
      await Preferences.set({ key: KEY, value: JSON.stringify(Object.fromEntries(all)) })
    } catch (error) {
      // Reads anew, since the change was made only in memory.
      read = onFirstUse(readAll)
      throw error
    }
  }

  const values = {
    get: async (key: string) => (await read()).get(key),
    set: (key: string, value: unknown) => change((all) => all.set(key, value)),
    remove: (key: string) => change((all) => all.delete(key)),
  }

  return {
    get: (key) => diskOf(key).get(key),
    set: (key, value) => diskOf(key).set(key, value),
    remove: (key) => diskOf(key).remove(key),
    async clear(kept = []) {
      // The answers go first: if the rest fails, people are still signed in, and miss nothing. If the answers can't be
      // cleared, people are signed out all the same.
      await within(PATIENCE, answers.clear(kept)).catch(() => {})
      await change((all) => {
        for (const key of all.keys()) if (!kept.includes(key)) all.delete(key)
      })
    },
  }
}

/** What can't be read counts as none: otherwise nothing could ever be stored again. */
async function readAll(): Promise<Values> {
  const { value } = await Preferences.get({ key: KEY })
  try {
    return new Map(Object.entries(JSON.parse(value ?? '{}') as object))
  } catch {
    return new Map()
  }
}
