/**
 * Where a module couldn't be fetched ahead, Safari never asks for it again, not even after the page is reloaded. A
 * request that goes past its memory makes it forget the failure.
 */
export function forgetLostModules(page: Document): void {
  const forget = ({ target }: Event) => {
    if (target instanceof HTMLLinkElement && target.rel === 'modulepreload')
      fetch(target.href, { method: 'HEAD', cache: 'reload' }).catch(() => {})
  }
  // This event doesn't bubble, so it is caught on its way down.
  page.addEventListener('error', forget, true)
}
