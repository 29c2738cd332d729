import type { Store } from '../records/store'
import type { PictureAddresses } from './subcategoryPicture'

/** For which store and customer a menu is built. A change of any of it asks for a new build. */
export interface MenuContext extends PictureAddresses {
  store: Store
  /** The site that the customer is checked in to. */
  buildingId: number | null
  /** Has prices of its own; null: the customer has none. */
  buildingRoleId: number | null
  customerGroupIds: readonly number[]
  favouriteItemIds: ReadonlySet<number>
  language: string
  /** The text for items that are sold out. */
  outOfStock: string
}

export function buildingListOf({ store, buildingId }: Pick<MenuContext, 'store' | 'buildingId'>): number[] {
  if (store.buildingIdList?.length) return store.buildingIdList
  return buildingId ? [buildingId] : []
}
