import type { LinksAbility } from '../platform'

/** In a browser, the address under which the page was opened is the link, unless it names a screen of the app. */
export function addressLinks(): LinksAbility {
  const opened = new URL(location.href)
  return {
    onLink(tell) {
      if (opened.pathname !== '/' && !opened.pathname.startsWith('/app')) tell(opened.href)
      return () => {}
    },
  }
}
