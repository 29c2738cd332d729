/*
 * Takes a scanned text along to the store that has it. Customers are asked first, unless the
 * basket is empty and the change may happen silently. After that the order matters: the basket is
 * cleared and the text is put into `pendingLink` before the navigation starts, so that the next
 * screen finds it there.
 */
import type { Store } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { listLabel } from './scannedCode'

interface Change {
  from: Store
  toId: number
  /** The scanned text, which the other store's screen opens. */
  scanned: string
  isList: boolean
  /** True: people scan and pay on the same screen, there as here. */
  isShelf: boolean
}

/** Offers to change to the store that has what was scanned. The basket is emptied then. */
export async function changeStore(use: Services, life: Lifetime, change: Change): Promise<void> {
  const { actions, buildings, cart, cartTotals, navigation, pendingLink, stores } = use
  const { from, isList, isShelf, scanned, toId } = change
  if (isList) actions.record(`${listLabel(scanned)} cart change store`)
  else actions.record('show change store popup', { code: scanned, storeId: toId })
  const isEmpty = !cartTotals.getNumberOfItems()
  // With an empty basket, a list changes the store unasked, a single code only where the building
  // allows it. One item in the basket is enough to bring up the question.
  const isSilent = isEmpty && (isList || buildings.getCurrentBuilding().chooseFirstScanAndGoStore)
  const isWanted =
    isSilent || (await ask(use, from.name, stores.getStore(toId)?.name ?? String(toId), isEmpty))
  // The screen may have gone while the question was open; a late yes must not empty the basket
  // then.
  if (life.ended) return
  if (isSilent) actions.record('silently change store', { storeId: toId })
  else actions.record(`${isWanted ? 'accept' : 'cancel'} change store`)
  if (!isWanted) return
  cart.clearCart()
  // The text travels whole, as one entry, even if it names a list: `?itemCodes=A,B` isn't split
  // here.
  pendingLink.set({ storeId: toId, menuItemLevelQrCodes: [scanned] })
  if (isShelf) await navigation.go('app.scan', { storeId: toId }, { replace: true })
  else await navigation.go('app.store', { storeId: toId })
}

function ask({ notices, texts }: Services, here: string, there: string, isEmpty: boolean): Promise<boolean> {
  const from = (key: TextKey) => texts.t(key, { name: here })
  const to = (key: TextKey) => texts.t(key, { name: there })
  const [comma, stop] = [texts.t('COMMA'), texts.t('FULL_STOP')]
  // Only the second wording warns that items will be removed, as an empty basket has none to lose.
  const message = isEmpty
    ? [
        to('THIS_ITEM_IS_ONLY_AVAILABLE_FROM__NAME__') + comma,
        from('YET_YOU_SELECTED__NAME__') + stop,
        to('TAP_CHANGE_TO_TRANSFER_YOUR_BASKET_TO__NAME__SO_YOU_CAN_COMPLETE_THE_TRANSACTION') + stop,
      ]
    : [
        from('THE_SCANNED_ITEM_DOES_NOT_EXIST_IN_STORE__NAME__') + comma,
        to('BUT_IT_EXISTS_IN_STORE__NAME__') + stop,
        texts.question('DO_YOU_WISH_TO_CHANGE_STORES'),
        texts.t('ANY_ITEMS_IN_THE_BASKET_WILL_BE_REMOVED') + stop,
      ]
  const title = texts.title('ITEM_FROM_DIFFERENT_STORE')
  return notices.confirm(message.join(''), title, { no: 'CANCEL', yes: 'CHANGE' })
}
