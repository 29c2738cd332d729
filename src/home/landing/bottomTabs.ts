import type { Building } from '../../buildings/building'
import { TABLE_BOOKING_BUILDINGS } from '../../foundation/settings/clients/buildings'
import type { TextKey } from '../../foundation/texts/keys'
import type { StoreKinds } from './storeKindsOf'

export interface BottomTab {
  id?:
    | 'orderAhead'
    | 'reserveSlot'
    | 'scanAndGo'
    | 'hospitality'
    | 'viewMenu'
    | 'externalCatering'
    | 'customerQrCode'
  /** A text key, the name of the outside caterer, or the time of a reservation. */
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
/** Stands in for a tab that isn't known yet. */
const soon: BottomTab = { title: '', icon: 'ellipsis' }

/** The tabs until the building is known. */
export const initialTabs: BottomTabs = [
  soon,
  soon,
  { id: 'orderAhead', title: 'ORDER', icon: 'cutlery' },
  soon,
  more,
]

/** The tabs while none can be tapped. */
export const noTabs: BottomTabs = [soon, soon, soon, soon, soon]

/** Whether two tabs are the same. The title of one may change once the stores are known. */
export const isSameTab = (a: BottomTab, b: BottomTab | null): boolean =>
  !!b && (a.id ?? a.title) === (b.id ?? b.title)

export interface TabSite {
  building: Partial<Building>
  kinds: StoreKinds
  /** True: some outlet has tables to reserve. */
  reserves: boolean
  /** The time of today's reservation; empty without one. */
  reservedFor: string
  /** True: the campus card has a code of its own for tills. */
  paysByCampusCode: boolean
  externalCateringName: string
}

/** The bar of the landing screen: the first entry that the building offers stands in the middle, within the thumb's reach. */
export function layoutBottomTabs(site: TabSite): BottomTabs {
  const { building, externalCateringName, kinds, paysByCampusCode, reserves } = site
  const scans = building.hasScanAndGo || building.eposAvailable
  const offered: [unknown, BottomTab][] = [
    [
      building.hasOrderAhead,
      { id: 'orderAhead', title: kinds.hasAtLeastOneViewStore ? 'MENUS' : 'ORDER', icon: 'cutlery' },
    ],
    [scans && reserves, { id: 'reserveSlot', title: reserveTitle(site), icon: 'expand' }],
    [scans && !reserves, { id: 'scanAndGo', title: 'SCAN', icon: 'expand' }],
    [
      building.hasHospitality && kinds.showHospitalityButton,
      { id: 'hospitality', title: 'CATERING', icon: 'briefcase' },
    ],
    [building.hasViewOnly && !building.hasOrderAhead, { id: 'viewMenu', title: 'MENUS', icon: 'coffee' }],
    [building.hasExternalCatering, { id: 'externalCatering', title: externalCateringName, icon: 'cocktail' }],
    [building.showCustomerQrCode || paysByCampusCode, { id: 'customerQrCode', title: 'PAY', icon: 'qrCode' }],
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

export const reserveTitle = ({ building, reservedFor }: Pick<TabSite, 'building' | 'reservedFor'>) =>
  reservedFor || (TABLE_BOOKING_BUILDINGS.includes(building.id ?? 0) ? 'TABLE_BOOKING' : 'SCAN')
