import { shallowReactive } from 'vue'
import type { ConfiguredItem } from '../../catalogue/items/configuredItem'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { Store } from '../../catalogue/records/store'
import { normaliseStore } from '../../catalogue/stores/normaliseStore'
import { Busy } from '../../foundation/screens/busy'
import type { Services } from '../../foundation/services'
import { ItemAdding } from '../adding/ItemAdding'
import { withAmount } from '../choosing/amount'
import { dailyLimitOf } from '../dailyLimitOf'
import type { ItemPolicy } from '../itemPolicy'

/** A dish while it is being chosen. */
export class ItemCtrl {
  readonly state
  readonly store: Store
  private readonly adding = new Busy()

  constructor(
    private readonly use: Services,
    private readonly asked: { data: MenuItemData; policy: ItemPolicy },
    /** With the dish, when it has found its way; without, when nothing came of it. */
    private readonly close: (data?: MenuItemData) => void,
  ) {
    this.state = shallowReactive({ data: asked.data })
    const storeId = use.menus.getStoreIdOfMenuItem(asked.data.menuItem) ?? NaN
    this.store = use.stores.getStore(storeId) ?? normaliseStore({}, 0)
  }

  get figures(): ConfiguredItem {
    return this.use.items.configuredItem(this.state.data, this.store.id)
  }

  get isBusy(): boolean {
    return this.adding.now
  }

  changeAmount(wanted: number): void {
    const { notices, texts } = this.use
    const { data, notice } = withAmount(this.state.data, wanted, dailyLimitOf(this.use, this.state.data))
    this.state.data = data
    if (notice) void notices.alert(texts.t(notice.message, { number: notice.number }), texts.t(notice.title))
  }

  /** Two taps make one line. */
  async add(): Promise<void> {
    const { data } = this.state
    const outcome = await this.adding.run(() =>
      new ItemAdding(this.use, this.asked.policy, this.store.id).add(data),
    )
    if (outcome === 'added') this.close(data)
    if (outcome === 'declined') this.close()
  }
}
