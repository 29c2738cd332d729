import type { Store } from '../records/store'
import type { PictureAddresses } from './subcategoryPicture'

/** The store and customer for whom a menu is built. A change of any field asks for a new build. */
export interface MenuContext extends PictureAddresses {
  store: Store
  /** Id of the site that the customer is checked in to. */
  buildingId: number | null
  /** Id of the role, which has prices of its own; null: the customer has none. */
  buildingRoleId: number | null
  customerGroupIds: readonly number[]
  favouriteItemIds: ReadonlySet<number>
  language: string
  /** Text for items that are sold out. */
  outOfStock: string
}

export function buildingListOf({ store, buildingId }: Pick<MenuContext, 'store' | 'buildingId'>): number[] {
  if (store.buildingIdList?.length) return store.buildingIdList
  return buildingId ? [buildingId] : []
}
