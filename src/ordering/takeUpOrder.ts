import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import { settledWithin } from '../foundation/settledWithin'
import { DOWNLOAD_STATE } from '../foundation/settings/catalogue'
import type { TextKey } from '../foundation/texts/keys'
import { declinedLines } from './cart/declinedLines'
import { pastCart, type PastCartRules, type PastOrder } from './cart/pastCart'
import { mayReplaceBasket } from './cart/mayReplaceBasket'
import { aboutPerson } from './cart/questions'
import { isUnderWay } from '../orders/records/orderStates'

/** The longest that warnings wait for the store's allergens, in milliseconds. */
const PATIENCE = 3_000

/**
 * Puts a placed order into the cart, to change or to repeat it. Until everything is certain, the cart stays as it was.
 * False: nothing has changed, and whoever is still there knows why.
 */
export async function takeUpOrder(
  use: Services,
  life: Lifetime,
  order: PastOrder,
  rules: PastCartRules,
): Promise<boolean> {
  const { cart, chosenPlace, notices, orders, orderType, stores, texts } = use
  const store = stores.getStores().find(({ id }) => id === order.storeId)
  const { meetingRoomId, trade } = order
  if (!stores.getStore(order.storeId)) return refuse(use, order, rules, 'YOU_ARE_CURRENTLY_NOT_AT_THIS_SITE')
  if (trade && isUnderWay(trade.state) && !rules.edits) return refuse(use, order, rules, 'PROCESSING_ORDER')
  if (!store) return refuse(use, order, rules, 'STORE_TEMPORARILY_UNAVAILABLE')
  const isKnown = await loadMenu(use, store.id)
  if (life.ended) return false
  if (!isKnown) {
    notices.tellFailure(unsuccessful(order))
    return false
  }
  const { cart: past, unavailable } = pastCart(order, orders.menuOf(store.id), store, rules)
  if (!past.lines.length) return refuse(use, order, rules, 'ALL_ITEMS_ARE_UNAVAILABLE')
  // The checkout treats an order that is prepared on arrival like any other.
  const type = order.type === ORDER_TYPE.prepareOnArrival ? ORDER_TYPE.orderAhead : order.type
  if (rules.isKept && !(await mayReplaceBasket(use, store.id, type))) return false
  const declined = await declinedLines(use, past.lines, rules.edits ? ['allergy'] : aboutPerson)
  const lines = past.lines.filter((line) => !declined.includes(line))
  if (life.ended) return false
  if (!lines.length) {
    use.actions.record('reorder cancelled, cart is empty')
    return false
  }

  orderType.setOrderType(type, true)
  cart.fillCart({ ...past, lines })
  cart.accept(lines)
  if (rules.restores) chosenPlace.choose(meetingRoomId?.toString())
  const missing = texts.message('_NUMBER__ITEMS_ARE_UNAVAILABLE', { number: unavailable })
  if (unavailable) {
    const title = texts.title(rules.edits ? 'EDIT_ORDER' : 'REORDER')
    const isRead = notices.alert(missing + texts.t('FULL_STOP'), title)
    // A sheet on which the cart is paid at once would cover the words.
    if (!rules.isKept && !rules.edits) await isRead
  }
  return true
}

/** Loads the menu with all choices: else nobody could tell what can still be had. */
async function loadMenu({ menus, nutrition }: Services, storeId: number): Promise<boolean> {
  const isThere = () =>
    menus.getMenusBuiltForStore(storeId) &&
    menus.getModifierDataLoadedForStore(storeId) === DOWNLOAD_STATE.DOWNLOADED
  // Without the store's allergens, nobody can tell that almonds are nuts.
  const allergens = nutrition.prepareAllergens(storeId).catch(() => {})
  if (!isThere()) await menus.whenThere(storeId)
  await settledWithin(PATIENCE, allergens)
  return isThere()
}

/** Why an order can't be taken up, and what the log of actions calls it; null: that is no failure. */
const refusals = {
  ALL_ITEMS_ARE_UNAVAILABLE: null,
  PROCESSING_ORDER: 'Already processing order',
  STORE_TEMPORARILY_UNAVAILABLE: 'Store not found',
  YOU_ARE_CURRENTLY_NOT_AT_THIS_SITE: 'You are currently not at this site',
} satisfies Partial<Record<TextKey, string | null>>

function refuse(
  use: Services,
  order: PastOrder,
  { edits }: PastCartRules,
  reason: keyof typeof refusals,
): false {
  const error = refusals[reason]
  if (error && !edits) use.actions.record('Trade Reorder attempt failed', { error }, true)
  void use.notices.alert(use.texts.title(unsuccessful(order)), use.texts.title(reason))
  return false
}

/** A popular dish was never ordered before. */
const unsuccessful = ({ id }: PastOrder) => (id ? 'REORDER_UNSUCCESSFUL' : 'ORDER_UNSUCCESSFUL')
