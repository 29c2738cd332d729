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

/** The start of the app reads two dozen values at once. What is asked for during one look is answered by the next. */
function gathered(look: (keys: string[]) => Promise<unknown[]>): (key: string) => Promise<unknown> {
  let waiting: Question[] = []
  let looking = false

  async function answerAll(): Promise<void> {
    looking = true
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
      if (!looking) void answerAll()
    })
}
