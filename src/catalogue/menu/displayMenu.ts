import { uniqueArray } from '../../foundation/values/lists'
import type { TextService } from '../../foundation/texts/TextService'
import type { MenuCategory, MenuItem, MenuSubcategory, StoreMenu } from '../records/menu'
import type { MealDeal, MenuItemPromotions } from '../records/promotions'
import type { Store } from '../records/store'
import { subcategoryPicture, type PictureAddresses } from './subcategoryPicture'

export interface DisplayContext extends PictureAddresses {
  store: Store
  /** Subcategories that the chosen meeting room may order from; empty: all. */
  allowedSubcategoryIds: readonly number[]
  /** Ids of the sizes that the customer ordered lately. */
  favouriteLevelIds: ReadonlySet<number>
  itemPromotions: MenuItemPromotions
  mealDeals: readonly MealDeal[]
  isKioskTablet: boolean
  texts: Pick<TextService, 'lookUp'>
}

/** Ids of subcategories that exist on the screen only. */
export const VIRTUAL_SUBCATEGORY = { popular: -1, buyAgain: -2, offers: -3, mealDeals: -4 } as const

interface VirtualSubcategory {
  id: number
  /** Beginning of the store's fields for a name and a picture of its own. */
  field: 'popular' | 'favourites' | 'offers' | 'mealDeal'
  name: string
  photoFilename?: string
  holds?: (item: MenuItem, context: DisplayContext) => boolean
}

/** Virtual subcategories in the order of display. */
const virtualSubcategories: readonly VirtualSubcategory[] = [
  {
    id: VIRTUAL_SUBCATEGORY.popular,
    field: 'popular',
    name: 'POPULAR',
    photoFilename: 'popular.jpg',
    holds: (item) => !!item.popular,
  },
  {
    id: VIRTUAL_SUBCATEGORY.buyAgain,
    field: 'favourites',
    name: 'BUY_AGAIN',
    photoFilename: 'favourites.jpeg',
    holds: (item, { isKioskTablet, favouriteLevelIds }) =>
      !isKioskTablet && item.menuItemLevels.some(({ id }) => favouriteLevelIds.has(id)),
  },
  {
    id: VIRTUAL_SUBCATEGORY.offers,
    field: 'offers',
    name: 'OFFERS',
    holds: (item, { itemPromotions }) => !!itemPromotions[item.id],
  },
  { id: VIRTUAL_SUBCATEGORY.mealDeals, field: 'mealDeal', name: 'MEAL_DEALS' },
]

/** The menu as the store's screen shows it: what is popular, familiar or on offer stands first in each category. */
export function displayMenu(menu: StoreMenu, context: DisplayContext): StoreMenu {
  const { allowedSubcategoryIds: allowed } = context
  return menu.map((category) => {
    const real = category.menuSubcategories.filter(({ id }) => !allowed.length || allowed.includes(id))
    const items = uniqueArray(
      real.flatMap(({ menuItems }) => menuItems),
      'id',
    )
    const virtual = virtualSubcategories
      .map((each) => virtualSubcategory(each, items, category, context))
      .filter(({ menuItems, mealDeals }) => menuItems.length || mealDeals?.length)
    return { ...category, menuSubcategories: [...virtual, ...real] }
  })
}

function virtualSubcategory(
  { id, field, name, photoFilename = '', holds }: VirtualSubcategory,
  items: readonly MenuItem[],
  category: MenuCategory,
  context: DisplayContext,
): MenuSubcategory {
  const { store, mealDeals, texts } = context
  const pictured = {
    photoFilename: store[`${field}SubcategoryPhotoFilename`] || photoFilename,
    mealDeal: !holds,
  }
  return {
    ...pictured,
    id,
    name: texts.lookUp(store[`${field}SubcategoryName`] || name),
    menuItems: holds ? items.filter((item) => holds(item, context)) : [],
    mealDeals: holds ? [] : [...mealDeals],
    imageFilePath: subcategoryPicture(pictured, context),
    maxNumberItemsAllowedPerBasket: -1,
    displayStyle: store.displayStyle ?? -1,
    menuCategoryId: category.id,
    buildingIdList: [],
  }
}
