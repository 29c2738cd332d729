import { defineAsyncComponent, type Component } from 'vue'

const RETRY_INTERVAL = 3_000

/**
 * A part that few people see, or nobody at first: its module is fetched when it is first drawn, and again if that
 * fails. `meanwhile` shows in its place until then.
 */
export function lateComponent<Part extends Component>(
  load: () => Promise<{ default: Part }>,
  meanwhile?: Component,
): Part {
  return defineAsyncComponent({
    loader: load as () => Promise<never>,
    loadingComponent: meanwhile,
    delay: 0,
    onError: (_error, retry) => void setTimeout(retry, RETRY_INTERVAL),
  }) as Component as Part
}
