import type { Services } from '../foundation/services'
import { idFilterComparator } from '../foundation/values/lists'
import { textOf } from '../customisation/scanning/scannedCode'

/** A code with which somebody comes to a shop. */
interface Carried {
  code: string
  /** True: the basket is a till's. */
  isTillBasket: boolean
  /** True: the code was scanned in another shop. */
  hasMoved: boolean
}

/** Takes the code of a link, or one that was scanned in another shop. Null: people came without any. */
export function takeCarried({ pendingLink }: Services, shopId: number): Carried | null {
  const { eposCartCode, menuItemLevelQrCodes, storeId, subcategoryCodeQrCodes } = pendingLink.state
  const hasMoved = idFilterComparator(storeId, shopId)
  if (storeId !== null && !hasMoved) return null
  pendingLink.set({
    storeId: null,
    menuItemLevelQrCodes: [],
    subcategoryCodeQrCodes: [],
    eposCartCode: '',
  })
  const text = textOf(menuItemLevelQrCodes, 'itemCodes') || textOf(subcategoryCodeQrCodes, 'subcategoryCodes')
  if (!text && !eposCartCode) return null
  return { code: text || eposCartCode, isTillBasket: !text, hasMoved }
}
