import type { PluginListenerHandle } from '@capacitor/core'

/**
 * Tells what the phone's plugin says until the result is called, and nothing after it: a plugin hands out the end of a
 * listener only later.
 */
export function hearPlugin<Told extends unknown[]>(
  tell: (...told: Told) => void,
  listen: (hear: (...told: Told) => void) => Promise<PluginListenerHandle>,
): () => void {
  let over = false
  const listening = listen((...told) => {
    if (!over) tell(...told)
  }).catch(() => null)
  return () => {
    over = true
    void listening.then((listener) => listener?.remove())
  }
}
