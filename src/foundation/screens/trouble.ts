import { computed, shallowRef, watch, type ComputedRef } from 'vue'
import { PATIENCE } from '../ConnectionService'
import type { Platform } from '../../platform/platform'
import { NoAnswer } from '../http/reply'
import type { TextKey } from '../texts/keys'
import { useLifetime, useServices } from './screen'

/** Why there is nothing to show, where the answer to a question failed with `refusal`. */
export function reasonOf(refusal: unknown, { network }: Pick<Platform, 'network'>): TextKey {
  if (!network.isOnline()) return 'NO_NETWORK_CONNECTIVITY'
  return refusal instanceof NoAnswer ? 'SLOW_INTERNET_CONNECTION' : 'AN_UNKNOWN_ERROR_OCCURRED'
}

/** Why people still wait for an answer; null until they wonder. `waitOn` gives it as much time again. */
export function useTrouble(isWaiting: () => boolean): {
  trouble: ComputedRef<TextKey | null>
  waitOn(): void
} {
  const { connection } = useServices()
  const life = useLifetime()
  const isLate = shallowRef(false)
  let stop = () => {}
  function waitOn(): void {
    stop()
    isLate.value = false
    if (isWaiting()) stop = life.after(PATIENCE, () => (isLate.value = true))
  }
  watch(isWaiting, waitOn, { immediate: true })
  // Blames the connection only if it is slow: people may also be busy with a captcha or a code.
  const trouble = computed(() => (isLate.value && connection.isSlow ? 'SLOW_INTERNET_CONNECTION' : null))
  return { trouble, waitOn }
}
