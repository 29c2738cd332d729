/**
 * Whether the phone that a browser plays opens sheets of its own. With `?wallets=pages` in the address, people pay on
 * pages outside the app. The tab remembers it.
 */
export function hasSheets(): boolean {
  if (!globalThis.sessionStorage) return true
  const wanted = new URLSearchParams(location.search).get('wallets')
  if (wanted) sessionStorage.setItem('wallets', wanted)
  return sessionStorage.getItem('wallets') !== 'pages'
}
