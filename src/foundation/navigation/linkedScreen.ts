import { pathNames, routes, type RouteName } from './routes'
import { aFlag, aNumber, aText, aTime, each, type Reader } from '../values/reader'
import { isJsonString } from '../values/text'
import { getDateString } from '../values/time'

/** What a link says of the order at its store, in the words of its basket. */
interface LinkedWishes {
  cutlery?: boolean
  savedOrderId?: number
  day?: string
}

/** A screen that a link may open. */
export interface LinkedScreen {
  link: RouteName
  params: Record<string, unknown>
  wishes?: LinkedWishes
}

const isScreen = (name: string): name is RouteName => Object.hasOwn(routes, name)

/** Screens that the app opens itself when they are due. Going back from the terms even signs people out. */
const notByLink: readonly RouteName[] = ['app.loading', 'app.tac-accept']

type PlainNames<Parameters> = {
  [Name in keyof Parameters]: NonNullable<Parameters[Name]> extends string | number | boolean ? Name : never
}[keyof Parameters]
type PlainParameter = { [N in RouteName]: PlainNames<(typeof routes)[N]['defaults']> }[RouteName]

/**
 * What a link may set, and the type that screens expect. A link only chooses what to show: it never proves who somebody
 * is, sets what they pay, or tells the kitchen anything.
 */
const readers: Readonly<Record<PlainParameter, Reader<unknown> | 'never'>> = {
  password: 'never',
  magicLinkToken: 'never',
  basketCartPrice: 'never',
  addsCard: 'never',
  // Whoever taps a link may not be at the store yet.
  resumeOrder: 'never',
  ...each(aText, 'email', 'searchString', 'preFillMessage', 'couponText'),
  ...each(aNumber, 'buildingId', 'storeId', 'orderId', 'menuItemId', 'mealDealId', 'subscriptionId'),
  ...each(aNumber, 'announcementId', 'cartOriginalIndex', 'selectedSubstitutionOption'),
  ...each(aFlag, 'isMagicView', 'showGuestOption', 'requiresAgeConsent', 'isEpos'),
  isNewCardAdded: aFlag,
}

const ofOrders: readonly RouteName[] = [
  'app.store',
  'app.suggested-items',
  'app.store-basket',
  'app.store-checkout',
]

/**
 * The wishes that a link may bring. Tips, donations and words to the kitchen aren't among them: people might not see
 * them.
 */
function linkedWishes(given: Record<string, unknown> | null): LinkedWishes | null {
  const cutlery = aFlag.read(given?.useCutlery ?? given?.requireCutlery)
  const savedOrderId = aNumber.read(given?.hospitalitySavedOrderId)
  const time = aTime.read(given?.selectedDate)
  const wishes = {
    ...(cutlery !== undefined && { cutlery }),
    ...(savedOrderId !== undefined && { savedOrderId }),
    ...(time !== undefined && { day: getDateString(new Date(time)) }),
  }
  return Object.keys(wishes).length ? wishes : null
}

/**
 * The screen that a link opens; null: no link opens such a screen, or this one lacks what its address needs. `params`
 * is JSON, and comes from anywhere.
 */
export function linkedScreen(name = '', params = ''): LinkedScreen | null {
  if (!isScreen(name) || notByLink.includes(name)) return null
  const given = (isJsonString(params) ? JSON.parse(params) : null) as Record<string, unknown> | null
  const needed = pathNames(name)
  const accepted: Record<string, unknown> = {}
  for (const key of [...needed, ...Object.keys(routes[name].defaults)]) {
    // The address itself is text.
    const reader = needed.includes(key) ? aText : readers[key as PlainParameter]
    const value = reader === 'never' ? undefined : reader?.read(given?.[key])
    if (value !== undefined) accepted[key] = value
  }
  if (!needed.every((key) => accepted[key])) return null
  const wishes = ofOrders.includes(name) && linkedWishes(given)
  return { link: name, params: accepted, ...(wishes && { wishes }) }
}
