/*
 * Sends a tap on a tab to its action. The id is looked up first, then the title, and a tab known
 * by neither does nothing. Larger targets are fetched when first needed, and if fetchLate yields
 * no module, nothing opens.
 */
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { BottomTab } from './bottomTabs'

/** Where a tab of the landing screen leads. */
export async function openTab(use: Services, life: Lifetime, tab: BottomTab): Promise<void> {
  const { actions, frame, navigation } = use
  // A tab without an id finds no entry, so its title decides.
  const entry = entries[tab.id ?? '']
  const screen = screens[tab.title]
  if (entry) await entry(use, life)
  else if (tab.title === 'MORE') frame.toggleSideMenu()
  else if (screen) {
    actions.record(`click go to ${screen}`)
    await navigation.go(`app.${screen}`)
  }
}

/** Screens by the titles of their tabs. */
const screens: Readonly<Record<string, 'announcements' | 'loyalty' | 'receipts'>> = {
  LOYALTY: 'loyalty',
  NEWS: 'announcements',
  RECEIPTS: 'receipts',
}

/**
 * Some entries return a promise and others nothing; openTab awaits both alike.
 */
const entries: Readonly<Record<string, (use: Services, life: Lifetime) => unknown>> = {
  orderAhead: (use, life) => openOutlets(use, life, ORDER_TYPE.orderAhead),
  scanAndGo: (use, life) => openOutlets(use, life, ORDER_TYPE.scanAndGo),
  hospitality: (use, life) => openOutlets(use, life, ORDER_TYPE.hospitality),
  viewMenu(use, life) {
    use.actions.record('click view menu')
    // Set before the outlets open, as the order type is the same as for ordering ahead and can't
    // tell the two apart.
    use.build.setViewOnly(true)
    return openOutlets(use, life, ORDER_TYPE.orderAhead)
  },
  async reserveSlot(use, life) {
    const module = await fetchLate(use, () => import('./tabs/reserveTable'))
    await module?.reserveTable(use, life)
  },
  async customerQrCode(use, life) {
    // Undefined if no such card is saved; the customer code opens then, as it does where the site
    // doesn't pay by campus code.
    const [card] = use.savedCards.state.FREEDOMPAY
    if (card && use.landingAnswers.state.paysByCampusCode) {
      const module = await fetchLate(use, () => import('../../payment/campusCard/CardCodes'))
      if (module) await new module.CardCodes(use, life).open(String(card.id))
      return
    }
    const module = await fetchLate(use, () => import('../../payment/codes/customerCode'))
    await module?.openCustomerCode(use, life, { choosesCard: true })
  },
  externalCatering: (use) => openCaterer(use),
}

/** The module of the outlets may not have been loaded yet. */
async function openOutlets(use: Services, life: Lifetime, orderType: number): Promise<void> {
  const module = await fetchLate(use, () => import('../../outlets/openOutlets'))
  // The screen may have ended during the fetch, and the outlets must not open after that.
  if (module && !life.ended) await module.openOutlets(use, life, orderType)
}

/** Opens the outside caterer's page with what it delivers to the site. */
function openCaterer({ actions, build, buildings, platform }: Services): void {
  actions.record('click show external catering')
  const { postcode } = buildings.getCurrentBuilding()
  // Encoding keeps the space: AB1 2CD gives search?postcode=AB1%202CD. Without a postcode, the
  // caterer's plain address opens.
  const search = postcode ? `search?postcode=${encodeURIComponent(postcode)}` : ''
  platform.browser.open(`${build.settings.EXTERNAL_CATERING_MENU_URL}${search}`, 'inApp')
}
