/*
 * Gives chosen customers of a running site their favourites, written as names and resolved to ids
 * against the site's menus. Accounts, menus and outlets must be in place first, because everything
 * is looked up in them. One set of marks is applied at a time, and the step for scanned dishes
 * comes last, as it changes the outlet for everybody.
 */
import { changeMenu } from './menus'
import { itemNamed } from './offers'
import type { Site } from './site'

/**
 * What one customer gets. `shows` is a note for the reader; `markFavourites` doesn't use it.
 */
interface Marks {
  shows: string
  customerId: number
  dishes: [storeId: number, ...names: string[]][]
  stores: number[]
  /** Lunches from Green Kitchen, each with its dishes. */
  orders?: string[][]
  /** A dish that the outlet sells only to people who scan it. */
  scanned?: [storeId: number, name: string]
}

/** Favourites to look at, by the name of the person who gets them. */
export const favourites: Record<string, Marks> = {
  Maya: {
    shows:
      'dishes of three outlets, one sold out, one for Fridays, one only to scan; a lunch that has lost a dish',
    customerId: 101,
    dishes: [
      [11, 'Garden bowl', 'Turkey club', 'Miso salmon bowl', 'Soup of the day', 'Cloudy lemonade'],
      [12, 'Flat white', 'Butter croissant', 'Raspberry cupcake'],
      [13, 'Harbour burger', 'Beer-battered haddock'],
    ],
    stores: [11, 12, 14],
    orders: [
      ['Turkey club', 'Oat cookie'],
      ['Turkey club', 'Oat cookie'],
      ['Falafel wrap', 'Soup of the day'],
    ],
    scanned: [12, 'Raspberry cupcake'],
  },
  Noor: {
    shows: 'an outlet with several collection points, and one that is closed at noon',
    customerId: 106,
    dishes: [[21, 'Chicken tikka', 'Banana smoothie']],
    stores: [21, 22],
  },
  Ada: {
    shows: 'shops without tills, and a kitchen that takes orders days ahead',
    customerId: 107,
    dishes: [
      [51, 'Garden leaves', 'Skillet eggs'],
      [52, 'Grain box'],
    ],
    stores: [52, 56, 57],
  },
}

export function markFavourites(
  site: Site,
  { customerId, dishes, orders = [], scanned, stores }: Marks,
): void {
  // An unknown customer isn't reported here: the next line would throw on undefined.
  const account = site.accounts.find(({ customer }) => customer.id === customerId)!
  // The account holds the constant's own array, so replace the list, as `toggled` does, instead of
  // changing it in place.
  account.favouriteStores = stores
  // Flattens the outlets into one list of ids in the order written: Maya's 5, 3 and 2 dishes
  // become 10.
  account.favouriteItems = dishes.flatMap(([storeId, ...names]) =>
    names.map((name) => itemNamed(site.menus, storeId, name).id),
  )
  // 48 hours ago, in milliseconds.
  const time = Date.now() - 2 * 86_400_000
  const done = { state: 6, actualCompletionTime: time, isFavourite: true, customerId }
  // Equal lunches aren't merged: Maya's two with the Turkey club become two orders at the same
  // time.
  for (const lunch of orders) site.trades.place(time, lunch, done)
  if (!scanned) return
  const [storeId, name] = scanned
  // The outlet has to show such dishes as well as the dish being marked, so both flags are set.
  Object.assign(
    site.stores.find(({ id }) => id === storeId)!,
    { showScanAndGoItems: true },
  )
  changeMenu(site, storeId, () => {
    Object.assign(itemNamed(site.menus, storeId, name), { excludedFromOfficeCollection: true })
  })
}
