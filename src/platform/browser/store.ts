import { clear, del, getMany, set } from 'idb-keyval'
import type { KeyValueStore } from '../platform'

/** The browser's database: local storage would refuse a menu of several megabytes. */
export const browserStore = (): KeyValueStore => ({
  get: gathered((keys) => getMany(keys)),
  set: (key, value) => set(key, value),
  remove: (key) => del(key),
  clear: () => clear(),
})

interface Question {
  key: string
  resolve: (value: unknown) => void
  reject: (error: unknown) => void
}

/**
 * The start of the app reads two dozen values. All that is asked for at about the same time, or during a look, is
 * answered by the next one.
 */
function gathered(look: (keys: string[]) => Promise<unknown[]>): (key: string) => Promise<unknown> {
  let waiting: Question[] = []
  let looking = false

  async function answerAll(): Promise<void> {
    while (waiting.length) {
      const questions = waiting
      waiting = []
      try {
        const values = await look(questions.map(({ key }) => key))
        for (const [index, { resolve }] of questions.entries()) resolve(values[index])
      } catch (error) {
        for (const { reject } of questions) reject(error)
      }
    }
    looking = false
  }

  return (key) =>
    new Promise((resolve, reject) => {
      waiting.push({ key, resolve, reject })
      if (looking) return
      looking = true
      setTimeout(() => void answerAll())
    })
}
