import type { BackButton, BrowserAbility, KeyboardAbility, Lifecycle, OpenPage } from '../platform'

export function browserTabs(): BrowserAbility {
  return {
    open(address, where) {
      if (where === 'inApp') return closable(address)
      if (where === 'ownView') location.assign(address)
      else window.open(address, '_blank', 'noopener')
      return { close() {} }
    },
  }
}

/** The page may not steer the app. `noopener` would see to that too, but then nobody could close the page. */
function closable(address: string): OpenPage {
  const page = window.open('', '_blank')
  if (!page) throw new Error('The browser has blocked the page')
  page.opener = null
  page.location.assign(address)
  return { close: () => page.close() }
}

export function browserKeyboard(): KeyboardAbility {
  return {
    hide: () => document.querySelector<HTMLElement>('input:focus, textarea:focus')?.blur(),
  }
}

interface BackPress extends CustomEvent {
  detail: { register(priority: number, handle: (next: () => void) => void): void }
}

/** Ionic asks everybody for a handler at each press and runs the one of the highest priority. */
export function ionicBackButton(): BackButton {
  return {
    register(priority, handle) {
      const answer = (press: Event) => (press as BackPress).detail.register(priority, handle)
      document.addEventListener('ionBackButton', answer)
      return () => document.removeEventListener('ionBackButton', answer)
    },
  }
}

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
  }
}
