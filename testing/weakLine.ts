import type { ScriptedDisk } from '../src/platform/scripted/disk'
import type { TestBackend } from './backend'
import { pause } from '../src/platform/pause'

const never = () => new Promise<never>(() => {})
const wait = (seconds: number) => pause(seconds * 1000)

/** A phone on a line that loses, cuts or holds up half of what it is given. Once the app is killed, nothing leaves it. */
export function weakLine(backend: TestBackend, roll = () => 1) {
  const line = { isAlive: true, isWeak: true, requestsLeft: Infinity, diesLate: false }
  const fetch: TestBackend['fetch'] = async (input, init) => {
    if (!line.isAlive) return never()
    const request = new Request(input, init)
    line.requestsLeft -= 1
    if (line.requestsLeft < 0) {
      line.isAlive = false
      if (line.diesLate) void backend.fetch(request)
      return never()
    }
    const luck = line.isWeak ? roll() : 1
    if (luck < 0.15) throw new TypeError('Lost on the way')
    if (luck < 0.35) {
      void wait(roll() * 40).then(() => backend.fetch(request).catch(() => {}))
      throw new TypeError('The line is cut')
    }
    if (luck < 0.5) await wait(roll() * 40)
    const reply = await backend.fetch(request)
    return line.isAlive ? reply : never()
  }
  const cloud = new Proxy(backend.cloud, {
    get: (store, name) => {
      const run = Reflect.get(store, name) as (...given: unknown[]) => unknown
      return line.isAlive ? run.bind(store) : never
    },
  })
  return { line, backend: { ...backend, fetch, cloud } }
}

/** The phone's disk loses what comes after so many writes: the app is gone. */
export function dieAtWrite(
  { line, disk }: { line: { isAlive: boolean }; disk: ScriptedDisk },
  writes: number,
): void {
  let left = writes
  for (const name of ['set', 'remove'] as const) {
    const write = disk[name] as (...given: unknown[]) => Promise<void>
    disk[name] = (...given: unknown[]) => {
      left -= 1
      if (left < 0) line.isAlive = false
      return line.isAlive ? write(...given) : never()
    }
  }
}
