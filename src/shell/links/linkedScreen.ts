import { pathNames, routes, type RouteName } from '../../foundation/navigation/routes'
import { isJsonString } from '../../foundation/values/text'

/** A screen that a link may open. */
export interface LinkedScreen {
  link: RouteName
  params: Record<string, unknown>
}

const isScreen = (name: string): name is RouteName => Object.hasOwn(routes, name)

/** They come when they are due. Whoever steps back from the terms signs out. */
const notByLink: readonly RouteName[] = ['app.loading', 'app.tac-accept']

type Parameter = { [N in RouteName]: keyof (typeof routes)[N]['defaults'] }[RouteName]

/** A link chooses. It never proves who somebody is, nor sets what they pay. */
const notFromLinks: readonly string[] = [
  'password',
  'magicLinkToken',
  'donationAmount',
  'tippingAmount',
  'basketCartPrice',
] satisfies Parameter[]

/**
 * Null when no link opens such a screen, or this one lacks what its address needs. `params` is JSON; of it count only plain
 * values that the screen knows, since links come from anywhere.
 */
export function linkedScreen(name = '', params = ''): LinkedScreen | null {
  if (!isScreen(name) || notByLink.includes(name)) return null
  const given: unknown = isJsonString(params) ? JSON.parse(params) : null
  const needed = pathNames(name)
  const known = [...needed, ...Object.keys(routes[name].defaults)].filter(
    (key) => !notFromLinks.includes(key),
  )
  const accepted = Object.fromEntries(
    Object.entries(given ?? {}).filter(([key, value]) => known.includes(key) && isPlain(value)),
  )
  return needed.every((key) => key in accepted) ? { link: name, params: accepted } : null
}

const isPlain = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value)
