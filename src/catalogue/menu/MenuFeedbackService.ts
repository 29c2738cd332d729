import type { Services } from '../../foundation/services'
import { aNumber, listOrNothing } from '../../foundation/values/reader'

/** Requests of customers to a store's team to offer choices with an item. */
export class MenuFeedbackService {
  private readonly byStore = new Map<number, readonly number[]>()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.byStore.clear())
  }

  addMenuFeedback(storeId: number, menuItemId: number): Promise<unknown> {
    return this.use.accountBackend.post('/menuFeedback/addMenuFeedback', { storeId, menuItemId })
  }

  /** Ids of the items that somebody has asked about, from memory once they are known. */
  async getMenuFeedbackByStore(storeId: number): Promise<readonly number[]> {
    const known = this.byStore.get(storeId)
    if (known) return known
    const path = `/menuFeedback/getStoreFeedbackList?storeId=${storeId}`
    const items = await this.use.accountBackend.cached(path, listOrNothing(aNumber))
    if (!items) return Promise.reject('no feedback list')
    this.byStore.set(storeId, items)
    return items
  }

  /** Adds an item to the list. One that isn't loaded yet will bring the item itself. */
  addMenuItemFeedbackByStore(storeId: number, menuItemId: number): void {
    const known = this.byStore.get(storeId)
    if (known) this.byStore.set(storeId, [...new Set([...known, menuItemId])])
  }
}
