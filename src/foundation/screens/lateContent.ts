import { defineAsyncComponent, type Component, type ComponentPublicInstance } from 'vue'

const AGAIN = 3_000

/** A part of a screen whose code comes when it first shows. What a weak signal swallows is fetched again. */
export const lateContent = <Content extends Component & (new () => ComponentPublicInstance)>(
  load: () => Promise<{ default: Content }>,
): Content =>
  defineAsyncComponent<Content>({
    loader: async () => (await load()).default,
    onError: (_error, retry) => void setTimeout(retry, AGAIN),
  })
