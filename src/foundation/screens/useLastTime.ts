import { onBeforeUnmount } from 'vue'
import type { Visit } from '../navigation/Navigation'
import { useServices } from './screen'

const left = new WeakMap<Visit, unknown>()

/** What the list of a screen was like when people left it, for when they come back. `tell` says so as they leave. */
export function useLastTime<Value>(tell: () => Value): Value | undefined {
  const { navigation } = useServices()
  const visit = navigation.current!
  const last = left.get(visit) as Value | undefined
  // Another list may follow on the same screen, such as another part of a menu: it begins afresh.
  left.delete(visit)
  onBeforeUnmount(() => navigation.current !== visit && left.set(visit, tell()))
  return last
}
