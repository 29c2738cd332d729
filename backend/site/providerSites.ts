/*
 * Turns one short table of sites into the buildings, stores, kitchens, lunches and baskets that
 * the demonstration needs for them. Every store id comes from storeIdOf, which ties a kitchen, a
 * lunch and a basket to the same outlet. The dish name is repeated in the menu, the lunch and the
 * basket, all from the same field. Buildings and stores are made anew on each call, while
 * kitchens, lunches and baskets are made once when the module loads.
 */
import type { PaymentProviderId } from '../../src/foundation/settings/payment'
import type { BuildingRecord } from './buildings'
import type { DemoBasket } from './baskets'
import { menuOf } from './menus/menuOf'
import { pictured, scene, type PictureName } from './pictures'
import { common, type StoreRecord } from './stores/common'

interface ProviderSite {
  /** Id of the building. */
  id: number
  /**
   * Ends up as paymentProvider.id on the building; the store record made here doesn't set it.
   */
  provider: PaymentProviderId
  name: string
  street: string
  /**
   * In lower case this is also the key of the site's basket, so two sites in one town would leave
   * only the later one's basket.
   */
  town: string
  country: string
  countryId: number
  callingCode: string
  currency: string
  latitude: number
  longitude: number
  /**
   * Gives the store its name and its slug: Croquette Corner becomes croquette-corner, while the ö
   * of Kajköket stays in the slug.
   */
  outlet: string
  dish: string
  /** Price in the lowest unit. */
  price: number
  picture: PictureName
}

/** Sites that are there to show more payment providers: each has one outlet with one dish. */
const sites: ProviderSite[] = [
  {
    id: 20,
    provider: 10,
    name: 'Zennehof',
    street: 'Rue du Canal 41',
    town: 'Brussels',
    country: 'BE',
    countryId: 23,
    callingCode: '+32',
    currency: 'eur',
    latitude: 50.8561,
    longitude: 4.3485,
    outlet: 'Croquette Corner',
    dish: 'Cheese croquettes',
    price: 1190,
    picture: 'cheese',
  },
  {
    id: 21,
    provider: 11,
    name: 'Hammarhamnen',
    street: 'Kajgatan 7',
    town: 'Stockholm',
    country: 'SE',
    countryId: 112,
    callingCode: '+46',
    currency: 'sek',
    latitude: 59.3037,
    longitude: 18.1012,
    outlet: 'Kajköket',
    dish: 'Salmon with dill potatoes',
    price: 13900,
    picture: 'fish',
  },
  {
    id: 22,
    provider: 5,
    name: 'Colaba Wharf',
    street: '4 Harbour Road',
    town: 'Mumbai',
    country: 'IN',
    countryId: 58,
    callingCode: '+91',
    currency: 'inr',
    latitude: 18.9067,
    longitude: 72.8147,
    outlet: 'Tiffin Room',
    dish: 'Vegetable thali',
    price: 250,
    picture: 'rice',
  },
  {
    id: 23,
    provider: 7,
    name: 'Mutha Mills',
    street: '19 River Lane',
    town: 'Pune',
    country: 'IN',
    countryId: 58,
    callingCode: '+91',
    currency: 'inr',
    latitude: 18.5204,
    longitude: 73.8567,
    outlet: 'Misal House',
    dish: 'Misal with bread',
    price: 120,
    picture: 'curry',
  },
  {
    id: 24,
    provider: 12,
    name: 'Limmathof',
    street: 'Uferweg 12',
    town: 'Zurich',
    country: 'CH',
    countryId: 113,
    callingCode: '+41',
    currency: 'chf',
    latitude: 47.3769,
    longitude: 8.5417,
    outlet: 'Röstiecke',
    dish: 'Rösti with a fried egg',
    price: 1650,
    picture: 'egg',
  },
]

/**
 * Leaves the last digit for the outlet, which is always 1 here: building 20 gets store 201 and
 * building 24 gets 241. Different building ids can't lead to the same store id.
 */
const storeIdOf = ({ id }: ProviderSite) => id * 10 + 1

export const providerBuildings = (): BuildingRecord[] =>
  sites.map(({ country, countryId, id, latitude, longitude, name, provider, street, town }) => ({
    id,
    name,
    addressLineOne: street,
    addressLineTwo: town,
    postcode: '',
    country,
    countryId,
    qrCode: `104${id}`,
    topLeftLatitude: latitude,
    topLeftLongitude: longitude,
    searchVisibility: 1,
    imgUrl: scene('lindenwerft'),
    hasOrderAhead: true,
    hasScanAndGo: true,
    allergenPopupHidden: true,
    paymentProvider: { id: provider },
  }))

/**
 * The shared defaults are spread first, so that the site's own fields after them win.
 */
export const providerStores = (): StoreRecord[] =>
  sites.map((site) => ({
    ...common,
    hasScanAndGo: true,
    id: storeIdOf(site),
    name: site.outlet,
    slug: site.outlet.toLowerCase().replaceAll(' ', '-'),
    description: site.dish,
    country: site.country,
    countryId: site.countryId,
    callingCode: site.callingCode,
    currency: site.currency,
    buildingId: site.id,
    buildingIdList: [site.id],
    ordinality: 1,
    latitude: site.latitude,
    longitude: site.longitude,
    addressLine1: site.street,
    addressLine2: site.town,
    ...pictured('hafenkantine'),
    preparationTimeInSeconds: 300,
    lowerPrepTime: 300,
    upperPrepTime: 600,
    collectionPointName: 'Counter',
    cuisineIds: [],
    dietaryIds: [],
  }))

/**
 * Keyed by store id; as object keys the numbers turn into strings, and a lookup by number still
 * finds them.
 */
export const providerKitchens = Object.fromEntries(
  sites.map((site) => {
    // The dish is renamed to name because the next line builds a menu entry, also called dish,
    // with that field.
    const { dish: name, picture, price } = site
    const dish = { name, description: 'Today’s lunch', price, picture, kcal: 620 }
    return [storeIdOf(site), { modifiers: [], menu: menuOf(storeIdOf(site), { Lunch: { Today: [dish] } }) }]
  }),
)

/**
 * Pairs each outlet with the name under which its only dish stands on the menu.
 */
export const providerLunches = sites.map((site) => ({ storeId: storeIdOf(site), dish: site.dish }))

/** Lunches for a team: they cost more than Maya's allowance and credit pay. */
export const providerBaskets: Record<string, DemoBasket> = Object.fromEntries(
  sites.map((site) => [
    site.town.toLowerCase(),
    {
      shows: `${site.outlet} in ${site.town}: a lunch for a team`,
      storeId: storeIdOf(site),
      dishes: [[site.dish, Math.ceil(3000 / site.price)]],
    },
  ]),
)
