import type { Backend } from './app'
import { listen } from './listen'

/**
 * Serves the card host and a bank on ports of their own, so that their pages are as foreign to the app as real ones.
 * `near`: the backend's own port, from which theirs follow; without it, any.
 */
export async function listenOutside(backend: Pick<Backend, 'fetch' | 'site'>, near?: number) {
  const { hosts } = backend.site.cardHost
  const cards = await listen(backend, near && near + 2000)
  const bank = await listen(backend, near && near + 3000)
  Object.assign(hosts, { cards: `http://localhost:${cards.port}`, bank: `http://localhost:${bank.port}` })
  return {
    async close(): Promise<void> {
      await Promise.all([cards.close(), bank.close()])
    },
  }
}
