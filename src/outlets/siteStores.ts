import type { Store } from '../catalogue/records/store'
import type { Services } from '../foundation/services'
import { cardOptions } from './cardOptions'
import { buildCards, type StoreCard } from './storeCards'
import { fitsOrderType } from './storeKinds'

/** The stores of the customer's site that take such an order at that time. */
export const storesFor = ({ stores, subcategoryLimits }: Services, orderType: number, now: Date): Store[] =>
  stores
    .getStores()
    .filter((store) => fitsOrderType(store, orderType))
    .filter(({ id }) => !subcategoryLimits.isStoreSubcategoryMaxItemsReached(id, now))

export const cardsOf = (use: Services, store: Store, orderType: number, now: Date): StoreCard[] =>
  buildCards(store, cardOptions(use, store, orderType, now))
