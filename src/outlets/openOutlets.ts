/*
 * Takes people from an order type to a store or to the list of stores. storeForTab picks the
 * store, if one fits, and its card goes through enterStore as a tap from the landing screen;
 * otherwise the list opens.
 */
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import { cardOptions } from './cardOptions'
import { enterStore } from './enterStore'
import { buildCards } from './storeCards'
import { storeForTab } from './storeForTab'

const names: Readonly<Record<number, string>> = {
  [ORDER_TYPE.orderAhead]: 'order ahead',
  [ORDER_TYPE.hospitality]: 'hospitality',
  [ORDER_TYPE.scanAndGo]: 'scan and go',
}

/** Leads to the only outlet that serves such orders, or to the list where people choose one. */
export async function openOutlets(use: Services, life: Lifetime, orderType: number): Promise<void> {
  const { actions, buildings, connection, navigation, notices, stores, subcategoryLimits, texts } = use
  const isEvent = orderType === ORDER_TYPE.hospitality
  actions.record(isEvent ? 'attempt go to hospitality' : `click ${names[orderType]}`)
  // Stops before the order type is changed. Other types go on, and decideEntry looks at the
  // connection again if a store is found.
  if (connection.isOffline && orderType === ORDER_TYPE.orderAhead) {
    notices.toast(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_IN_OFFLINE_MODE'))
    return
  }
  // Comes before any navigation, because the list of stores reads the order type when its screen
  // is built.
  use.orderType.setOrderType(orderType)
  const store = storeForTab(stores.getStores(), orderType, {
    chooseFirstScanAndGoStore: buildings.getCurrentBuilding().chooseFirstScanAndGoStore,
    isUsedUp: (id) => subcategoryLimits.isStoreSubcategoryMaxItemsReached(id),
  })
  // Only the first card of the store is used. Without a store, `card` is undefined.
  const [card] = store ? buildCards(store, cardOptions(use, store, orderType, new Date())) : []
  actions.record(`${card ? 'go store' : 'go home'} (${names[orderType]})`, card && { storeId: card.id })
  if (card) await enterStore(use, life, card, { orderType, from: 'landing' })
  else await navigation.go('app.home')
}
