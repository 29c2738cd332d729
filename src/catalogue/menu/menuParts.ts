import { uniqueArray } from '../../foundation/values/lists'
import type { MenuItem, MenuSubcategory, StoreMenu } from '../records/menu'
import type { MealDeal } from '../records/promotions'
import { isPartServed, isServed, type Occasion } from './offer'
import type { OfferProfile } from './offerProfiles'

/** Of the deals of a subcategory, what stands on the menu. */
export type DealFilter = (deals: readonly MealDeal[]) => MealDeal[]

export interface ServedContext {
  occasion: Occasion
  /** What counts for a dish; missing: as on a menu. */
  profile?: OfferProfile
  /** The customer has had as much of it as one may have in a day. */
  isUsedUp: (subcategory: MenuSubcategory) => boolean
  deals: DealFilter
}

/** The parts of a menu that have something on the occasion, with what they have. */
export function servedMenu(menu: StoreMenu, context: ServedContext): StoreMenu {
  const { deals, occasion, profile } = context
  return eachCategory(menu, (subcategories) => {
    const real = subcategories
      .filter((each) => each.id > 0 && isPartOffered(each, context))
      .map((each) => ({
        ...each,
        menuItems: each.menuItems.filter((item) => isServed(item, each, occasion, profile)),
      }))
    // What is popular is still served by a part of its own, or not at all.
    const served = new Set(real.flatMap(({ menuItems }) => menuItems.map(({ id }) => id)))
    const virtual = subcategories
      .filter(({ id }) => id < 0)
      .map((each) => ({ ...each, menuItems: each.menuItems.filter(({ id }) => served.has(id)) }))
    return [...virtual, ...real].map((each) => withDeals(each, deals))
  })
}

/** Whether `servedMenu` would have anything. */
export function isAnythingServed(menu: StoreMenu, context: ServedContext): boolean {
  const hasSomething = (part: MenuSubcategory) =>
    part.mealDeal
      ? context.deals(part.mealDeals ?? []).length > 0
      : part.id > 0 &&
        isPartOffered(part, context) &&
        part.menuItems.some((item) => isServed(item, part, context.occasion, context.profile))
  return menu.some(({ menuSubcategories }) => menuSubcategories.some(hasSomething))
}

/** What is left of a served menu for somebody. */
export function suitableMenu(
  menu: StoreMenu,
  suits: (item: MenuItem) => boolean,
  deals: DealFilter,
): StoreMenu {
  return eachCategory(menu, (subcategories) =>
    subcategories.map((each) => withDeals({ ...each, menuItems: each.menuItems.filter(suits) }, deals)),
  )
}

function eachCategory(
  menu: StoreMenu,
  partsOf: (subcategories: readonly MenuSubcategory[]) => MenuSubcategory[],
): StoreMenu {
  return menu
    .map((category) => ({
      ...category,
      menuSubcategories: partsOf(category.menuSubcategories).filter(hasContent),
    }))
    .filter(({ menuSubcategories }) => menuSubcategories.length > 0)
}

const hasContent = ({ menuItems, mealDeals }: MenuSubcategory): boolean =>
  menuItems.length > 0 || (mealDeals?.length ?? 0) > 0

const withDeals = (subcategory: MenuSubcategory, deals: DealFilter): MenuSubcategory =>
  subcategory.mealDeal ? { ...subcategory, mealDeals: deals(subcategory.mealDeals ?? []) } : subcategory

/**
 * The backend hides a part that isn't for sale, and the weeks of a rotating menu that weren't current at the download:
 * those follow the date.
 */
function isPartOffered(subcategory: MenuSubcategory, { occasion, isUsedUp }: ServedContext): boolean {
  if (subcategory.hideFromCustomer && !subcategory.week) return false
  if (subcategory.priceByWeight && !occasion.viewer.isKioskTablet) return false
  return isPartServed(subcategory, occasion) && !isUsedUp(subcategory)
}

/**
 * All parts in the order of display, each once: one that several categories have holds the dishes of all of them. What
 * is popular, familiar or on offer stands first.
 */
export function mergedParts(menu: StoreMenu): MenuSubcategory[] {
  const merged = new Map<string, MenuSubcategory>()
  for (const part of menu.flatMap(({ menuSubcategories }) => menuSubcategories)) {
    const before = merged.get(partKey(part))
    merged.set(partKey(part), before ? joined(before, part) : part)
  }
  return [...merged.values()].toSorted((a, b) => Number(b.id < 0) - Number(a.id < 0))
}

/** Names a part among all parts: a deal that is listed like one has the id of a deal. */
export const partKey = ({ id, mealDeal }: Pick<MenuSubcategory, 'id' | 'mealDeal'>): string =>
  mealDeal ? `deal ${id}` : String(id)

const joined = (a: MenuSubcategory, b: MenuSubcategory): MenuSubcategory => ({
  ...a,
  menuItems: uniqueArray([...a.menuItems, ...b.menuItems], 'id'),
  mealDeals: uniqueArray([...(a.mealDeals ?? []), ...(b.mealDeals ?? [])], 'id'),
})

interface DealParts {
  pictureOf: (deal: MealDeal) => string
  /** Null for what can't be had in a deal. */
  dishOf: (menuItemId: number) => MenuItem | null
}

/** Each deal like a part of the menu. Some deals only gather dishes, which are ordered one by one. */
export function withListedDeals(menu: StoreMenu, { pictureOf, dishOf }: DealParts): StoreMenu {
  return eachCategory(menu, (subcategories) =>
    subcategories.flatMap((subcategory) =>
      subcategory.mealDeal
        ? (subcategory.mealDeals ?? []).map((deal) => ({
            ...subcategory,
            id: deal.id,
            name: deal.name,
            photoFilename: deal.photoFilename ?? '',
            imageFilePath: pictureOf(deal),
            mealDeals: deal.subsubcategories ? [] : [deal],
            menuItems: deal.subsubcategories ? gatheredDishes(deal, dishOf) : [],
          }))
        : subcategory,
    ),
  )
}

/** Under the names of the deal's groups. */
function gatheredDishes({ menuItemModifierGroups }: MealDeal, dishOf: DealParts['dishOf']): MenuItem[] {
  const dishes = menuItemModifierGroups.flatMap((group) => {
    const menuItemGroup = {
      id: group.eligibilityGroupId,
      name: group.name,
      ordinality: group.ordinality,
    }
    return group.menuItemData.flatMap(({ menuItemId }) => {
      const item = dishOf(menuItemId)
      return item ? { ...item, menuItemGroup } : []
    })
  })
  return uniqueArray(dishes, 'id')
}
