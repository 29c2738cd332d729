import type { PluginListenerHandle } from '@capacitor/core'

/**
 * Listens to a plugin of the phone until the result is called. Nothing is told afterwards, although the plugin itself
 * may go on for a moment.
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
