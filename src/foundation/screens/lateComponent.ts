import { defineAsyncComponent, type Component } from 'vue'

const RETRY_INTERVAL = 3_000

/** A part that few people see: its code comes when it is first drawn. What a weak signal swallows is fetched again. */
export function lateComponent<Part extends Component>(load: () => Promise<{ default: Part }>): Part {
  return defineAsyncComponent({
    loader: load as () => Promise<never>,
    onError: (_error, retry) => void setTimeout(retry, RETRY_INTERVAL),
  }) as Component as Part
}
