/*
 * Turns the flags of a site into its row of buttons. Each button is paired with its condition, and
 * those whose condition holds keep their listed order.
 */
import { reserveTitle, type BottomTab, type TabSite } from '../bottomTabs'

/** The buttons at the foot of the older landing screen: all that the site offers, side by side. */
export function olderEntries(site: TabSite): BottomTab[] {
  const { building, externalCateringName, kinds, reservedFor, reserves } = site
  // Either flag allows scanning, unless `reserves` is set, which brings the reserve button
  // instead.
  const scans = building.hasScanAndGo || building.eposAvailable
  const offered: [unknown, BottomTab][] = [
    [scans && !reserves, { id: 'scanAndGo', title: 'SCAN', icon: 'expand' }],
    [
      building.hasOrderAhead,
      { id: 'orderAhead', title: kinds.hasAtLeastOneViewStore ? 'MENUS' : 'ORDER', icon: 'cutlery' },
    ],
    [reserves || reservedFor, { id: 'reserveSlot', title: reserveTitle(site), icon: 'expand' }],
    [
      building.hasHospitality && kinds.showHospitalityButton,
      { id: 'hospitality', title: 'HOSPITALITY', icon: 'briefcase' },
    ],
    [building.hasViewOnly, { id: 'viewMenu', title: 'VIEW_MENU', icon: 'coffee' }],
    [building.hasExternalCatering, { id: 'externalCatering', title: externalCateringName, icon: 'cocktail' }],
  ]
  // Conditions may be texts, such as reservedFor, so any truthy value counts.
  return offered.filter(([offer]) => offer).map(([, tab]) => tab)
}
