import type { Store } from '../catalogue/records/store'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import { isScanOnly } from './storeKinds'

type Outlet = Pick<
  Store,
  | 'hasHospitality'
  | 'hasOfficeCollection'
  | 'hasScanAndGo'
  | 'id'
  | 'selectionRequiredCheckout'
  | 'splitCollectionPoint'
>

interface Site {
  /** True: scan and go begins in the first outlet, however many there are. */
  chooseFirstScanAndGoStore?: boolean
  /** Whether the customer has had as much there as they may in a day. */
  isUsedUp: (storeId: number) => boolean
}

/** The outlet that a tab opens without asking; null: people choose one from the list. */
export function storeForTab<One extends Outlet>(
  stores: readonly One[],
  orderType: number,
  { chooseFirstScanAndGoStore, isUsedUp }: Site,
): One | null {
  const needsChoice = ({ selectionRequiredCheckout }: Outlet) => !!selectionRequiredCheckout
  if (orderType === ORDER_TYPE.scanAndGo) {
    const scanning = stores.filter(({ hasScanAndGo }) => hasScanAndGo)
    const plain = scanning.filter((store) => !needsChoice(store))
    const isClear = scanning.length === 1 || chooseFirstScanAndGoStore
    return (isClear && plain[0]) || null
  }
  if (orderType === ORDER_TYPE.hospitality) {
    const catering = stores.filter(({ hasHospitality }) => hasHospitality)
    const needsList = stores.some(needsChoice) || catering.some((store) => store.splitCollectionPoint)
    return needsList ? null : onlyOne(catering)
  }
  const open = stores.filter(({ id }) => !isUsedUp(id))
  const needsList = open.some(
    (store) =>
      needsChoice(store) || (store.hasOfficeCollection && store.splitCollectionPoint) || isScanOnly(store),
  )
  return needsList ? null : onlyOne(open.filter(({ hasOfficeCollection }) => hasOfficeCollection))
}

const onlyOne = <One>([first, ...others]: readonly One[]): One | null =>
  others.length ? null : (first ?? null)
