import { uniqueArray } from '../../foundation/values/lists'
import type { MenuItem, MenuSubcategory, StoreMenu } from '../records/menu'
import type { MealDeal } from '../records/promotions'
import { isPartServed, isServed, type Occasion } from './offer'
import type { OfferProfile } from './offerProfiles'

/** Keeps those deals of a subcategory that stand on the menu. */
export type DealFilter = (deals: readonly MealDeal[]) => MealDeal[]

export interface ServedContext {
  occasion: Occasion
  /** Conditions for a dish to be on offer; missing: those of a menu. */
  profile?: OfferProfile
  /** Whether the customer has had as much of a part as one may have in a day. */
  isUsedUp: (subcategory: MenuSubcategory) => boolean
  deals: DealFilter
}

/** Parts of a menu that have something on the occasion, with only such dishes. */
export function servedMenu(menu: StoreMenu, context: ServedContext): StoreMenu {
  const { deals, occasion, profile } = context
  return eachCategory(menu, (subcategories) => {
    const real = subcategories
      .filter((each) => each.id > 0 && isPartOffered(each, context))
      .map((each) => ({
        ...each,
        menuItems: each.menuItems.filter((item) => isServed(item, each, occasion, profile)),
      }))
    // Popular dishes show only where a part of their own serves them, too.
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

/** A served menu with only those dishes and deals that suit somebody. */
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
 * Whether a part is on offer. The backend hides one that isn't for sale, and the weeks of a rotating menu that weren't
 * current at the download: those follow the date.
 */
function isPartOffered(subcategory: MenuSubcategory, { occasion, isUsedUp }: ServedContext): boolean {
  if (subcategory.hideFromCustomer && !subcategory.week) return false
  if (subcategory.priceByWeight && !occasion.viewer.isKioskTablet) return false
  return isPartServed(subcategory, occasion) && !isUsedUp(subcategory)
}

/**
 * Parts in the order of display, each once: one that several categories have holds the dishes of all of them. What is
 * popular, familiar or on offer stands first.
 */
export function mergedParts(menu: StoreMenu): MenuSubcategory[] {
  const merged = new Map<string, MenuSubcategory>()
  for (const part of menu.flatMap(({ menuSubcategories }) => menuSubcategories)) {
    const before = merged.get(partKey(part))
    merged.set(partKey(part), before ? joined(before, part) : part)
  }
  return [...merged.values()].toSorted((a, b) => Number(b.id < 0) - Number(a.id < 0))
}

/** Key of a part among all parts: a deal that is listed like one has the id of a deal. */
export const partKey = ({ id, mealDeal }: Pick<MenuSubcategory, 'id' | 'mealDeal'>): string =>
  mealDeal ? `deal ${id}` : String(id)

const joined = (a: MenuSubcategory, b: MenuSubcategory): MenuSubcategory => ({
  ...a,
  menuItems: uniqueArray([...a.menuItems, ...b.menuItems], 'id'),
  mealDeals: uniqueArray([...(a.mealDeals ?? []), ...(b.mealDeals ?? [])], 'id'),
})

interface DealParts {
  pictureOf: (deal: MealDeal) => string
  /** Finds a dish; null for one that can't be had in a deal. */
  dishOf: (menuItemId: number) => MenuItem | null
}

/** A menu on which each deal stands like a part of it. Some deals only gather dishes, which are ordered one by one. */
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

/** Dishes of a deal, under the names of its groups. */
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
