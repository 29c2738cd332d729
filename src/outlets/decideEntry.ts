import type { TextKey } from '../foundation/texts/keys'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { StoreCard } from './storeCards'
import { isScanOnly, unstaffedKind } from './storeKinds'

/** What a tap on a store leads to. */
export type Entry =
  /** A question first, since the store is closed: `closedQuestion`. */
  | 'askClosed'
  /** The entry of shops without tills. */
  | 'unstaffed'
  | 'fridge'
  | 'scan'
  | 'menu'
  /** The list of stores, which leads on. */
  | 'list'
  /** A notice that there is no connection. */
  | 'offline'
  /** A guest has to sign up first. */
  | 'signUp'

interface EntryContext {
  orderType: number
  from: 'list' | 'landing' | 'favourites'
  offline: boolean
  orderingIsAllowed: boolean
  /** True: the person was asked, and wants to go in all the same. */
  knowsItIsClosed?: boolean
}

type Place = Pick<
  StoreCard,
  | 'isStoreOpen'
  | 'hasOfficeCollection'
  | 'hasScanAndGo'
  | 'aifiId'
  | 'aifiEnabled'
  | 'selecta'
  | 'amazonJwo'
  | 'deligoTag'
>

export function decideEntry(store: Place, context: EntryContext): Entry {
  const { from, offline, orderType } = context
  const kind = unstaffedKind(store)
  const scansOnly = orderType === ORDER_TYPE.orderAhead && isScanOnly(store)

  if (from === 'landing') {
    if (offline && orderType !== ORDER_TYPE.scanAndGo) return 'offline'
    if (kind || scansOnly) return 'list'
  }
  if (!store.isStoreOpen && !context.knowsItIsClosed && orderType !== ORDER_TYPE.hospitality)
    return 'askClosed'
  if (kind && !context.orderingIsAllowed) return 'signUp'
  if (kind) return kind === 'VENDING' ? 'fridge' : 'unstaffed'
  if (scansOnly || orderType === ORDER_TYPE.scanAndGo) return 'scan'
  return offline ? 'offline' : 'menu'
}

/** The question before a closed store. Only the list of stores mentions scan and go in it. */
export function closedQuestion(
  { hasScanAndGo }: Pick<StoreCard, 'hasScanAndGo'>,
  orderType: number,
): { title: TextKey; offer: TextKey; enter: TextKey } {
  const scanning = orderType === ORDER_TYPE.scanAndGo
  return {
    title: scanning ? 'LIMITED_SERVICE' : 'STORE_CLOSED',
    offer: hasScanAndGo
      ? 'YOU_CAN_STILL_VIEW_THE_MENU_MAKE_SELF_SERVICE_SCAN_AND_GO_TRANSACTIONS_OR_PLACE_ORDERS_FOR_COLLECTION_WHEN_THE_STORE_REOPENS'
      : 'YOU_CAN_STILL_VIEW_THE_MENU_AND_ORDER_FOR_LATER',
    enter: scanning ? 'ENTER_STORE' : 'VIEW_MENU',
  }
}
