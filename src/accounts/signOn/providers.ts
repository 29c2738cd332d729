import type { SsoKeyMap } from '../../foundation/settings/signOn'

/** The company whose sign-on is asked for. */
export interface SignOnProvider {
  /** E-mail domain of the company, with the "@". */
  name: string
  apiKey: string
}

/** The companies that the build knows and those of the site, whose keys count first. */
export function withBuildingProviders(
  map: SsoKeyMap,
  providers: readonly { domain: string; apiKey: string }[],
): SsoKeyMap {
  return { ...map, ...Object.fromEntries(providers.map(({ domain, apiKey }) => [domain, apiKey])) }
}

/** The first domain of the map that occurs anywhere in a typed address, in small letters or capitals. */
export function signOnDomain(map: SsoKeyMap, email: string): string | null {
  const typed = email.toLowerCase()
  return Object.keys(map).find((domain) => domain && typed.includes(domain.toLowerCase())) ?? null
}

/** The company behind a domain. Some share the key of another; those that lead in a circle have none. */
export function resolveSso(map: SsoKeyMap | null, domain: string | null): SignOnProvider | null {
  if (!map || !domain) return null
  const visited = new Set<string>()
  let name = domain.startsWith('@') ? domain : `@${domain}`
  while (!visited.has(name)) {
    visited.add(name)
    const entry = Object.hasOwn(map, name) ? map[name] : null
    if (!entry) return null
    if (!entry.startsWith('@')) return { name, apiKey: entry }
    name = entry
  }
  return null
}
