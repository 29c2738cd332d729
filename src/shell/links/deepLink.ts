import { routeMatch } from '../../foundation/values/links'
import { shallowUniqueArray } from '../../foundation/values/lists'
import type { PendingDeepLink } from '../../foundation/navigation/PendingLinkService'
import { linkedScreen } from '../../foundation/navigation/linkedScreen'

/** What a link asks for. `pending` is for the screens that come after loading. */
export type DeepLink =
  | { to: 'session'; token: string }
  | { to: 'magicLink'; magicLinkToken: string; email: string }
  | { to: 'store'; storeId: string; pending: Partial<PendingDeepLink> }
  | { to: 'placeInStore'; slug: string; pending: Partial<PendingDeepLink> }
  | { to: 'building'; buildingId: string }
  | { to: 'paymentReturn'; address: string }
  | { to: 'loading'; pending: Partial<PendingDeepLink> }

type Values = Readonly<Record<string, string | undefined>>
type Waiting = Pick<PendingDeepLink, 'menuItemLevelQrCodes' | 'subcategoryCodeQrCodes'>
type Read = (values: Values, waiting: Waiting, address: string) => DeepLink | null

const home: Read = () => ({ to: 'loading', pending: {} })

/** Clears what an earlier link has chosen, which may belong to another store. */
const nothingChosen = { slug: '', tableIdFinal: '', tableIdType: '', defaultOrderType: null } as const

/** Readers by the pattern of a link's path. */
const deepLinkRoutes: Readonly<Record<string, Read>> = {
  '/login': ({ t, magicLinkToken, username }) => {
    if (t) return { to: 'session', token: t }
    return magicLinkToken && username ? { to: 'magicLink', magicLinkToken, email: username } : null
  },
  '/store/:storeId': ({ storeId = '', ...values }, waiting) => ({
    to: 'store',
    storeId,
    pending: {
      ...nothingChosen,
      storeId: wholeNumber(storeId),
      ...orderType(values),
      ...codes(values, waiting),
    },
  }),
  '/store/:slug/:meetingRoom': ({ slug = '', meetingRoom = '', ...values }) => ({
    to: 'placeInStore',
    slug,
    pending: { ...nothingChosen, slug, ...place(meetingRoom), ...orderType(values) },
  }),
  '/building/:buildingId': ({ buildingId = '' }) => ({ to: 'building', buildingId }),
  '/support': ({ link, params }) => ({
    to: 'loading',
    pending: { deepLinkRedirectObject: linkedScreen(link, params) },
  }),
  '/checkout': (_values, _waiting, address) => ({ to: 'paymentReturn', address }),
  '/home': home,
  '/pallet-home': home,
  '/lumenpay-home': home,
}

/** The meaning of a link; null: it means nothing here. `waiting`: what earlier links left for the scan screen. */
export function parseDeepLink(address: string, waiting: Waiting): DeepLink | null {
  const { path, query } = partsOf(address)
  for (const [pattern, read] of Object.entries(deepLinkRoutes)) {
    const found = routeMatch(pattern, path)
    if (found) return read({ ...found, ...query }, waiting, address)
  }
  return null
}

function partsOf(address: string): { path: string; query: Values } {
  try {
    const { pathname, search } = new URL(address)
    // A plus in an e-mail address or a token is no blank.
    const query = Object.fromEntries(new URLSearchParams(search.replaceAll('+', '%2B')))
    return { path: decodeURI(pathname).replace(/\/$/, ''), query }
  } catch {
    return { path: '', query: {} }
  }
}

function wholeNumber(text: string): number | null {
  const number = parseInt(text, 10)
  return Number.isNaN(number) ? null : number
}

function orderType({ orderType: text }: Values): Partial<PendingDeepLink> {
  return text ? { defaultOrderType: wholeNumber(text) } : {}
}

/** `c-7` is a collection point, `t-7` a table; `c-default` the store's own collection point. */
function place(meetingRoom: string): Pick<PendingDeepLink, 'tableIdFinal' | 'tableIdType'> {
  const tableIdType = ({ 'c-': 'collectionPoint', 't-': 'table' } as const)[meetingRoom.slice(0, 2)] ?? ''
  return { tableIdType, tableIdFinal: tableIdType && meetingRoom.slice(2) }
}

/**
 * The codes that a link carries, of the first kind that it has. A single code joins those of earlier links; a list
 * takes their place.
 */
function codes(values: Values, { menuItemLevelQrCodes, subcategoryCodeQrCodes }: Waiting) {
  const { itemCode, itemCodes, subcategoryCodes, subcategoryCode, eposCartCode } = values
  if (itemCode) return { menuItemLevelQrCodes: shallowUniqueArray([...menuItemLevelQrCodes, itemCode]) }
  if (itemCodes) return { menuItemLevelQrCodes: listOf(itemCodes) }
  if (subcategoryCodes) return { subcategoryCodeQrCodes: listOf(subcategoryCodes) }
  if (subcategoryCode)
    return { subcategoryCodeQrCodes: shallowUniqueArray([...subcategoryCodeQrCodes, subcategoryCode]) }
  return eposCartCode ? { eposCartCode } : {}
}

const listOf = (text: string) => shallowUniqueArray(text.split(',').filter(Boolean))
