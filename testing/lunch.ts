import { endHostedPayment } from '../backend/orders/hostedPayments'
import type { ReceivedCard } from '../src/payment/cards/savedCard'
import type { Services } from '../src/foundation/services'
import { pay } from '../src/payment/orders/pay'
import { startBackend, type TestBackend } from './backend'
import { aLine } from './cart'
import { settled } from './clock'
import { openPayScreen } from './payScreen'
import { personAt } from './people'
import { startSignedIn } from './phone'

/** The backend with Maya at the site of this outlet. She has no credit, so its provider takes all the money. */
export function siteOf(storeId: number, cards: Record<string, ReceivedCard[]> = {}) {
  const backend = startBackend()
  const maya = personAt(backend.site, 'Maya')
  const building = backend.site.stores.find(({ id }) => id === storeId)!.buildingId!
  Object.assign(maya, { credit: 0, cards, buildings: [building] })
  maya.customer.building = building
  return backend
}

/** Asks for what the app loads at its start, as far as paying needs it. */
export async function arrive({ services }: Awaited<ReturnType<typeof startSignedIn>>): Promise<void> {
  const { buildings, paymentProvider, savedCards, stores } = services
  await Promise.all([buildings.refresh(), stores.list(), savedCards.refreshAll()])
  paymentProvider.choosePaymentProvider()
}

export async function chooseLunch(services: Services, storeId: number): Promise<void> {
  await services.menus.download(storeId)
  const [item] = services.menus.getStoreMenu(storeId)[0]!.menuSubcategories[0]!.menuItems
  services.cart.fillCart({ storeId, lines: [aLine({ menuItemLevelId: item!.menuItemLevels[0]!.id })] })
}

/** Numbers of payments and of the orders that came of them. */
export const resultOf = ({ site }: TestBackend, storeId: number) => [
  site.statement.payments.length,
  site.trades.of(101).filter((trade) => trade.storeId === storeId).length,
]

/** Maya's phone, about to pay for lunch at an outlet whose provider has a page of its own. */
export async function startLunch(
  method = 'multisafepay',
  storeId = 31,
  cards: Record<string, ReceivedCard[]> = {},
) {
  const backend = siteOf(storeId, cards)
  const phone = await startSignedIn('session-of-maya', backend)
  const { browser, services } = phone
  await arrive(phone)
  await chooseLunch(services, storeId)
  const screen = await openPayScreen(services)
  const press = async (by = method, payer = screen.payer) => {
    await pay(services, payer, by)
    await settled()
  }
  /** Ends the payment on the page that was opened as the `nth`. */
  const decide = async (end: 'paid' | 'declined' | 'cancelled', nth = browser.opened.length - 1) => {
    const page = new URL(browser.opened[nth]!, 'https://site.test')
    await endHostedPayment(backend.site, page.searchParams.get('of')!, end)
    await settled()
  }
  const result = () => resultOf(backend, storeId)
  return { ...phone, ...screen, decide, press, result }
}
