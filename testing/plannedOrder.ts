import { reactive } from 'vue'
import type { StoreRecord } from '../backend/site/stores'
import { Lifetime } from '../src/foundation/screens/Lifetime'
import { newDraft, type OrderDraft } from '../src/ordering/request/orderDraft'
import { startBackend } from './backend'
import { aLine } from './cart'
import { settled } from './clock'
import { startSignedIn } from './phone'

/** A phone with the first dish of a store in its basket, before anybody has said when and where it is wanted. */
export async function planOrder(
  storeId: number,
  fields: Partial<StoreRecord> = {},
  { orderType = 7, ...known }: Partial<OrderDraft> = {},
  who = 'session-of-kai',
) {
  const backend = startBackend()
  Object.assign(
    backend.site.stores.find(({ id }) => id === storeId)!,
    fields,
  )
  const phone = await startSignedIn(who, backend)
  const { build, cart, menus, stores, texts } = phone.services
  build.state.timeFormat = 1
  await Promise.all([stores.list(), menus.download(storeId), texts.start()])
  const item = menus.getStoreMenu(storeId)[0]!.menuSubcategories[0]!.menuItems[0]!
  cart.fillCart({ storeId, lines: [aLine({ menuItemLevelId: item.menuItemLevels[0]!.id })] })
  await settled()
  const store = stores.getStore(storeId)!
  const order: OrderDraft = reactive(newDraft(store, orderType, known))
  return { ...phone, store, order, life: new Lifetime() }
}
