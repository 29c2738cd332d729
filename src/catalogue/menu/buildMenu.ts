import { LIST_STYLE_SUBCATEGORY_IDS } from '../../foundation/settings/clients/menus'
import { relabelled } from '../../foundation/texts/relabel'
import { completeMealDeal } from '../promotions/mealDeals'
import type { MenuCategory, MenuSubcategory, Received, StoreMenu } from '../records/menu'
import { completeItem } from './completeItem'
import { buildingListOf, type MenuContext } from './menuContext'
import { subcategoryPicture } from './subcategoryPicture'

const LIST_STYLE = 1

/**
 * A store's menu with all fields that screens read. It is made anew from the download, which stays as it is: so prices,
 * allergens and words come back when a role, a list or the language changes.
 */
export function buildMenu(received: Received<StoreMenu> | null | undefined, context: MenuContext): StoreMenu {
  const buildingIdList = buildingListOf(context)
  return ((received ?? []) as StoreMenu).map((category) => {
    const menuSubcategories = (category.menuSubcategories ?? []).map((subcategory) =>
      completeSubcategory(subcategory, category, buildingIdList, context),
    )
    const complete: MenuCategory = { ...category, storeId: context.store.id, menuSubcategories }
    return relabelled(complete, context.language, ['name'])
  })
}

function completeSubcategory(
  sent: MenuSubcategory,
  category: MenuCategory,
  buildingIdList: number[],
  context: MenuContext,
): MenuSubcategory {
  const sentItems = sent.mealDeal ? [] : (sent.menuItems ?? [])
  const subcategory: MenuSubcategory = {
    ...sent,
    menuItems: sentItems.map((item) => completeItem(item, buildingIdList, context)),
    mealDeals: sent.mealDeals?.map(completeMealDeal),
    menuCategoryId: category.id,
    buildingIdList,
    imageFilePath: subcategoryPicture(sent, context),
    maxNumberItemsAllowedPerBasket: sent.maxNumberItemsAllowedPerBasket ?? -1,
    displayStyle: displayStyleOf(sent, context),
  }
  return relabelled(subcategory, context.language, ['name'])
}

function displayStyleOf({ id, displayStyle }: MenuSubcategory, { store }: MenuContext): number {
  if (LIST_STYLE_SUBCATEGORY_IDS.includes(id)) return LIST_STYLE
  return (displayStyle ?? -1) === -1 ? (store.displayStyle ?? -1) : displayStyle
}

/** The weighed items of a menu, for people who have scanned a weight. */
export function getWeighedItemsSubcategory(menu: StoreMenu): MenuSubcategory {
  const items = menu.flatMap((category) => category.menuSubcategories).flatMap(({ menuItems }) => menuItems)
  return {
    id: -1,
    name: 'Weighed Items',
    menuItems: items.filter((item) => item.showForWeighAndPay && item.priceByWeight),
    priceByWeight: true,
    imageFilePath: '',
    maxNumberItemsAllowedPerBasket: -1,
    displayStyle: -1,
    menuCategoryId: 0,
    buildingIdList: [],
  }
}
