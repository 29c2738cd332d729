import type { Building } from '../../buildings/building'
import type { Store } from '../../catalogue/records/store'
import type { TextKey } from '../../foundation/texts/keys'

export interface BottomTab {
  id?: 'orderAhead' | 'scanAndGo' | 'hospitality' | 'viewMenu' | 'customerQrCode'
  /** A text key, or the name of the outside caterer. */
  title: TextKey | (string & {})
  icon: TabIcon
}

export type TabIcon =
  | 'cutlery'
  | 'expand'
  | 'briefcase'
  | 'coffee'
  | 'cocktail'
  | 'qrCode'
  | 'document'
  | 'newspaper'
  | 'heart'
  | 'bars'
  | 'ellipsis'

/** The five places of the bar; an empty one is null. */
export type BottomTabs = readonly [
  BottomTab | null,
  BottomTab | null,
  BottomTab | null,
  BottomTab | null,
  BottomTab,
]

const more: BottomTab = { title: 'MORE', icon: 'bars' }
/** Nobody knows yet what stands there. */
const soon: BottomTab = { title: '', icon: 'ellipsis' }

/** What stands while the building isn't known. */
export const initialTabs: BottomTabs = [
  soon,
  soon,
  { id: 'orderAhead', title: 'ORDER', icon: 'cutlery' },
  soon,
  more,
]

/** The title of a tab may change once the stores are known. */
export const isSameTab = (a: BottomTab, b: BottomTab | null): boolean =>
  !!b && (a.id ?? a.title) === (b.id ?? b.title)

type StoreKinds = Pick<Store, 'hasViewOnly' | 'hasHospitality' | 'hasOfficeCollection'>

export function storeKindsOf(stores: readonly StoreKinds[]) {
  const hasAtLeastOneOrderStore = stores.some((store) => !store.hasViewOnly)
  return {
    hasAtLeastOneOrderStore,
    allStoresAreViewOnly: stores.length > 0 && !hasAtLeastOneOrderStore,
    hasAtLeastOneViewStore: stores.some((store) => store.hasOfficeCollection && store.hasViewOnly),
    showHospitalityButton: stores.some((store) => store.hasHospitality),
  }
}

/** The bar of the landing screen: the first entry that the building offers stands in the middle, within the thumb's reach. */
export function layoutBottomTabs(
  building: Partial<Building>,
  stores: readonly StoreKinds[],
  externalCateringName: string,
): BottomTabs {
  const kinds = storeKindsOf(stores)
  const offered: [unknown, BottomTab][] = [
    [
      building.hasOrderAhead,
      { id: 'orderAhead', title: kinds.hasAtLeastOneViewStore ? 'MENUS' : 'ORDER', icon: 'cutlery' },
    ],
    [building.hasScanAndGo || building.eposAvailable, { id: 'scanAndGo', title: 'SCAN', icon: 'expand' }],
    [
      building.hasHospitality && kinds.showHospitalityButton,
      { id: 'hospitality', title: 'CATERING', icon: 'briefcase' },
    ],
    [building.hasViewOnly && !building.hasOrderAhead, { id: 'viewMenu', title: 'MENUS', icon: 'coffee' }],
    [building.hasExternalCatering, { title: externalCateringName, icon: 'cocktail' }],
    [building.showCustomerQrCode, { id: 'customerQrCode', title: 'PAY', icon: 'qrCode' }],
  ]
  const [first, second, third, fourth] = offered.filter(([offer]) => offer).map(([, tab]) => tab)
  const receiptsOrNews: BottomTab = kinds.hasAtLeastOneOrderStore
    ? { title: 'RECEIPTS', icon: 'document' }
    : { title: 'NEWS', icon: 'newspaper' }

  if (!first) return [receiptsOrNews, null, { title: 'LOYALTY', icon: 'heart' }, null, more]
  if (!second) return [receiptsOrNews, null, first, null, more]
  if (!third) return [second, null, first, null, more]
  return fourth ? [fourth, third, first, second, more] : [third, receiptsOrNews, first, second, more]
}
