import { homeOf } from '../../catalogue/menu/menuLookUps'
import type { MenuItem } from '../../catalogue/records/menu'
import type { Services } from '../../foundation/services'
import { shallowUniqueArray } from '../../foundation/values/lists'
import type { CartLine } from '../cart/cartLine'

/** What the basket holds that can't be ordered to this place. */
export function barredLines({ cart, cartTotals, menuPlaces, menus }: Services, placeId: string): CartLine[] {
  if (!menuPlaces.isMeetingRoomMenuRestricted(placeId)) return []
  const parts = menuPlaces.subcategoriesOfRoom(placeId)
  const isAllowed = (item: MenuItem) => parts.includes(homeOf(item)) || parts.includes(item.menuSubcategoryId)
  return cart.state.lines.filter((line) => {
    const item = cartTotals.menu.of(line)?.item
    return item && ![item, ...menus.getMenuItemsOfLevel(line.menuItemLevelId)].some(isAllowed)
  })
}

/** Whether people order without these lines, or to another place. Null: they think about it. */
export function askAboutBarred(
  { cartTotals, platform, texts }: Services,
  place: string,
  lines: readonly CartLine[],
): Promise<'without' | 'elsewhere' | null> {
  const names = lines.map((line) => cartTotals.menu.of(line)?.item.name ?? '')
  const items = shallowUniqueArray(names).join(', ')
  return platform.dialogs.alert({
    title: texts.t('NOTICE'),
    message: texts.t('__ITEMS__CAN_T_BE_ORDERED_TO__PLACE___', { items, place }),
    buttons: [
      { text: texts.t('ANOTHER_PLACE'), answer: 'elsewhere' },
      { text: texts.t('ORDER_WITHOUT_IT'), answer: 'without' },
    ],
  })
}
