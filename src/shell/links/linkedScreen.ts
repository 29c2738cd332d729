import { pathNames, routes, type RouteName } from '../../foundation/navigation/routes'
import { isJsonString } from '../../foundation/values/text'

/** A screen that a link may open. */
export interface LinkedScreen {
  link: RouteName
  params: Record<string, unknown>
}

const isScreen = (name: string): name is RouteName => Object.hasOwn(routes, name)

/**
 * Null when there is no such screen, or the link lacks what its address needs. `params` is JSON; of it count only plain
 * values that the screen knows, since links come from anywhere.
 */
export function linkedScreen(name = '', params = ''): LinkedScreen | null {
  if (!isScreen(name)) return null
  const given: unknown = isJsonString(params) ? JSON.parse(params) : null
  const needed = pathNames(name)
  const known = [...needed, ...Object.keys(routes[name].defaults)]
  const accepted = Object.fromEntries(
    Object.entries(given ?? {}).filter(([key, value]) => known.includes(key) && isPlain(value)),
  )
  return needed.every((key) => key in accepted) ? { link: name, params: accepted } : null
}

const isPlain = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value)
