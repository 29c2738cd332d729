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
    reload: () => location.replace('/'),
    leave() {},
  }
}
