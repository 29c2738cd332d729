import { routes, type RouteName } from './routes'

interface AskedScreen {
  name: RouteName
  params: Record<string, number | string>
}

/** The address of a screen carries the parameters that its path names. All others travel in memory. */
export function addressOf(name: RouteName, params: Readonly<Record<string, unknown>>): string {
  const [path = '', id = ''] = routes[name].path.split('?')
  const place = path.replace(/:(\w+)/g, (_, key: string) => encodeURIComponent(String(params[key])))
  return `/app${place}${params[id] ? `?${id}=${Number(params[id])}` : ''}`
}

/** Unknown addresses lead to the loading screen, which knows where to go next. */
export function screenAt(address: string): AskedScreen {
  const [place = '', query] = address.split('?')
  const parts = place.replace(/\/$/, '').split('/').map(unescaped)
  for (const name of Object.keys(routes) as RouteName[]) {
    const [path = '', id = ''] = routes[name].path.split('?')
    const params = paramsIn(parts, `/app${path}`.split('/'))
    const number = Number(new URLSearchParams(query).get(id))
    if (params) return { name, params: number ? { ...params, [id]: number } : params }
  }
  return { name: 'app.loading', params: {} }
}

/** The parameters in an address; null: it isn't one of this path. */
function paramsIn(parts: readonly string[], path: readonly string[]): Record<string, string> | null {
  if (parts.length !== path.length) return null
  const params: Record<string, string> = {}
  for (const [place, expected] of path.entries()) {
    const part = parts[place]
    if (expected.startsWith(':') && part) params[expected.slice(1)] = part
    else if (part?.toLowerCase() !== expected.toLowerCase()) return null
  }
  return params
}

/** A part as it was before it was escaped; empty: that wasn't done properly. */
function unescaped(part: string): string {
  try {
    return decodeURIComponent(part)
  } catch {
    return ''
  }
}
