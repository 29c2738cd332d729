import { createStore, del, getMany, promisifyRequest, set, type UseStore } from 'idb-keyval'
import type { Disk } from '../platform'

const openStore = () => createStore('keyval-store', 'keyval')

/**
 * The browser's database: local storage would refuse a menu of several megabytes. Safari may end it while people are
 * elsewhere, and then gives it only to a page that is loaded anew: `onLoss` follows.
 */
export function browserDisk(onLoss = () => {}): Disk {
  let store = openStore()
  const openAgain = () => {
    store = openStore()
    store('readonly', () => {}).catch(onLoss)
  }
  /** Commits at once: Safari freezes the page that people leave, and with it whatever keeps the next page waiting. */
  const database: UseStore = (mode, use) =>
    store(mode, (values) => {
      values.transaction.db.addEventListener('close', openAgain)
      const result = use(values)
      values.transaction.commit()
      return result
    })
  return {
    get: gathered((keys) => getMany(keys, database)),
    set: (key, value) => set(key, value, database),
    remove: (key) => del(key, database),
    // Removes what lies between the kept keys, since reading them first would keep the next page waiting, too.
    clear: (kept = []) =>
      database('readwrite', (values) => {
        let last = ''
        for (const key of [...kept.toSorted(), '\uffff']) {
          values.delete(IDBKeyRange.bound(last, key, true, true))
          last = key
        }
        return promisifyRequest(values.transaction)
      }),
  }
}

interface Question {
  key: string
  resolve: (value: unknown) => void
  reject: (error: unknown) => void
}

/**
 * Reads many values with one look into the database, since the start of the app asks for two dozen. Questions that come
 * during a look are answered by the next one.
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
