import { reactive } from 'vue'
import type { Services } from '../foundation/services'
import { toggled } from '../foundation/values/lists'
import { aNumber, listOrNothing } from '../foundation/values/reader'

/** The dishes that the customer has marked with a heart. */
export class FavouriteItemsService {
  readonly state = reactive({
    favouriteItems: [] as number[],
    /** True once the backend, or the phone's stored copy, has named the favourites. */
    isKnown: false,
  })

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => Object.assign(this.state, { favouriteItems: [], isKnown: false }))
  }

  async retrieveMenuItemFavourites(): Promise<number[]> {
    const path = '/customer/getMenuItemFavourites'
    const reply = await this.use.accountBackend.cached(path, listOrNothing(aNumber))
    if (reply) Object.assign(this.state, { favouriteItems: reply, isKnown: true })
    return this.state.favouriteItems
  }

  isMenuItemFavourite(menuItemId: number): boolean {
    return this.state.favouriteItems.includes(menuItemId)
  }

  /** Marks the item as a favourite, or no longer as one. */
  async updateMenuItemFavourite(menuItemId: number): Promise<void> {
    const favourite = !this.isMenuItemFavourite(menuItemId)
    const reply = await this.use.accountBackend.post('/customer/updateMenuItemFavourite', {
      menuItemId,
      favourite,
    })
    if (!reply) await Promise.reject(reply)
    this.state.favouriteItems = toggled(this.state.favouriteItems, menuItemId, favourite)
  }
}
