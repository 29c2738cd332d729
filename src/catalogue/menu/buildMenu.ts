import { LIST_STYLE_SUBCATEGORY_IDS } from '../../foundation/settings/clients/menus'
import { relabelled } from '../../foundation/texts/relabel'
import type { MenuCategory, MenuItem, MenuSubcategory, Received, StoreMenu } from '../records/menu'
import { completeItem } from './completeItem'
import { buildingListOf, type MenuContext } from './menuContext'
import { subcategoryPicture } from './subcategoryPicture'
import { itemVisibility, type MenuViewer } from './visibility'

const LIST_STYLE = 1

/**
 * A store's menu with all that screens read. It is made anew from what was downloaded, which stays as it is:
 * so prices, allergens and words come back when a role, a list or the language changes.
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
  const { hideFromCustomer = false, mealDeal = false, overridePriceByWeight = false } = sent
  const completed = (sentItem: MenuItem) => {
    const item = completeItem(sentItem, buildingIdList, overridePriceByWeight, context)
    item.isActive = !hideFromCustomer && !item.hideFromCustomer
    return item
  }
  const menuItems = mealDeal ? [] : (sent.menuItems ?? []).map(completed)
  const subcategory: MenuSubcategory = {
    ...sent,
    menuItems,
    menuCategoryId: category.id,
    buildingIdList,
    imageFilePath: subcategoryPicture(sent, context),
    maxNumberItemsAllowedPerBasket: sent.maxNumberItemsAllowedPerBasket ?? -1,
    displayStyle: displayStyleOf(sent, context),
    isActive: menuItems.some((item) => item.isActive),
  }
  return relabelled(subcategory, context.language, ['name'])
}

function displayStyleOf({ id, displayStyle }: MenuSubcategory, { store }: MenuContext): number {
  if (LIST_STYLE_SUBCATEGORY_IDS.includes(id)) return LIST_STYLE
  return (displayStyle ?? -1) === -1 ? (store.displayStyle ?? -1) : displayStyle
}

/** The weighed items of a menu for people who have scanned a weight: they see them on every device. */
export function getWeighedItemsSubcategory(menu: StoreMenu, viewer: MenuViewer): MenuSubcategory {
  const items = menu.flatMap((category) => category.menuSubcategories).flatMap(({ menuItems }) => menuItems)
  const weighed = items.filter((item) => item.showForWeighAndPay && item.priceByWeight)
  return {
    id: -1,
    name: 'Weighed Items',
    menuItems: weighed.map((item) => ({ ...item, ...itemVisibility(item, viewer, true) })),
    hideFromCustomer: false,
    hideOnCarousel: false,
    priceByWeight: true,
    overridePriceByWeight: true,
    imageFilePath: '',
    maxNumberItemsAllowedPerBasket: -1,
    displayStyle: -1,
    menuCategoryId: 0,
    buildingIdList: [],
    isActive: true,
  }
}
