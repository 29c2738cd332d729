import type { Lifecycle } from '../platform'

export function pageLifecycle(): Lifecycle {
  const onVisibility = (state: DocumentVisibilityState, tell: () => void) => {
    const listen = () => document.visibilityState === state && tell()
    document.addEventListener('visibilitychange', listen)
    return () => document.removeEventListener('visibilitychange', listen)
  }
  return {
    onPause: (tell) => onVisibility('hidden', tell),
    onResume: (tell) => onVisibility('visible', tell),
    reload() {
      const start = () => location.replace('/')
      // Without a network, the browser would show its own error, and nobody could read the number of their order.
      if (navigator.onLine) start()
      else addEventListener('online', start, { once: true })
    },
    leave() {},
  }
}
