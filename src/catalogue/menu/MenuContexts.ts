import { computed, type ComputedRef } from 'vue'
import type { Services } from '../../foundation/services'
import { steady } from '../../foundation/steady'
import type { MenuContext } from './menuContext'

/**
 * Facts with which menus are built. They change only with their content, however often the records behind them are
 * loaded.
 */
export class MenuContexts {
  readonly viewer = steady(() => {
    const { buildingRoles, buildings, customer, edition, images, favouriteItems, partner, texts } = this.use
    const role = buildingRoles.getCurrentBuildingRoleId()
    return {
      buildingId: buildings.getBuildingId(),
      buildingRoleId: role < 0 ? null : role,
      customerGroupIds: [...(customer.load()?.customerGroupIds ?? [])],
      favouriteItemIds: [...favouriteItems.state.favouriteItems],
      language: texts.state.language,
      outOfStock: texts.t('OUT_OF_STOCK'),
      imgUrl: images.imgUrl,
      defaultImage: edition.state.defaultImage,
      imageHostPath: partner.load()?.imageHostPath ?? '',
    }
  })

  constructor(private readonly use: Services) {}

  /** The facts for a store's menu; null while the store isn't known. */
  of(storeId: number): ComputedRef<MenuContext | null> {
    const store = steady(() => this.use.stores.getStore(storeId) ?? null)
    return computed(() => {
      if (!store.value) return null
      const viewer = this.viewer.value
      return {
        ...viewer,
        store: store.value,
        favouriteItemIds: new Set(viewer.favouriteItemIds),
      }
    })
  }
}
