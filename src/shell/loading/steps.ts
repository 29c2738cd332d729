import { buildingMismatch } from '../../customer/customerService'
import type { Validation } from '../../customer/userService'
import type { Services } from '../../foundation/services'
import { payrollPartners } from '../../foundation/settings/clients/payroll'

const TERMS_ACCEPTED = 'termsAccepted'

interface LoadingStep {
  name: string
  /** Asks, and hands the answer to its owner. A rejection leaves the step for the next pass. */
  run: (use: Services) => Promise<unknown>
  /** The first screen waits for it. */
  gates?: true
  /** A refusal is an answer too, and nobody waits long for it. */
  refusable?: true
  /** Tells where the person may go, which is worth a longer wait. */
  decisive?: true
}

/**
 * All that is gathered on the way to the first screen. While the app loads, stored answers serve; once the first screen
 * stands, the same steps run again and bring everything up to date.
 */
const list = [
  { name: 'session', run: checkSession, gates: true },
  { name: 'customer', run: loadCustomer, gates: true },
  { name: 'roles', run: loadRoles, gates: true, refusable: true, decisive: true },
  { name: 'staff', run: loadStaffFlag, gates: true, refusable: true },
  { name: 'partner', run: ({ partner }) => partner.whenLoaded(), gates: true },
  { name: 'stores', run: loadStores, gates: true },
  { name: 'favouriteStores', run: ({ stores }) => stores.getFavourites(), gates: true, refusable: true },
  {
    name: 'favouriteItems',
    run: ({ menuChoices }) => menuChoices.retrieveMenuItemFavourites(),
    gates: true,
    refusable: true,
  },
  {
    name: 'notifications',
    run: ({ recentNotifications }) => recentNotifications.retrieveRecentNotifications(),
    gates: true,
    refusable: true,
  },
  {
    name: 'closedNews',
    run: ({ announcements }) => announcements.fetchClosedNewsAndPromos(),
    gates: true,
    refusable: true,
  },
  { name: 'buildings', run: ({ buildings }) => buildings.refresh(), gates: true },
  { name: 'promotions', run: ({ promotions }) => promotions.promotions(), gates: true, refusable: true },
  {
    name: 'itemPromotions',
    run: ({ promotions }) => promotions.menuItemPromotions(),
    gates: true,
    refusable: true,
  },
  {
    name: 'firstOrderDiscount',
    run: ({ promotions }) => promotions.firstOrderDiscountMenuItems(),
    gates: true,
    refusable: true,
  },
  {
    name: 'reservation',
    run: ({ reservations }) => reservations.getLatestReservationSlot(),
    gates: true,
    refusable: true,
  },
  {
    name: 'campusCards',
    run: ({ tesselAccounts }) => tesselAccounts.tesselAllAccountDetails(),
    gates: true,
    refusable: true,
  },
  { name: 'terms', run: loadTermsStatus, gates: true, refusable: true, decisive: true },
  { name: 'application', run: ({ partner }) => partner.retrieveApplication() },
  { name: 'currencies', run: ({ currency }) => currency.fetchCurrencies() },
  { name: 'cuisines', run: ({ nutrition }) => nutrition.fetchCuisineLabels() },
  { name: 'recentOrders', run: ({ orders }) => orders.lastTenOrders() },
  { name: 'orderedItems', run: ({ orders }) => orders.lastOrderedMenuItemLevels(), refusable: true },
  { name: 'favouriteOrder', run: ({ orders }) => orders.fetchFavouriteOrder() },
  { name: 'timeSaved', run: ({ orders }) => orders.timeSaved(), refusable: true },
  { name: 'defaultPayment', run: loadDefaultPayment, refusable: true },
  { name: 'filters', run: loadFilters },
] as const satisfies readonly LoadingStep[]

export type StepName = (typeof list)[number]['name']

export type NamedStep = LoadingStep & { name: StepName }

export const steps: readonly NamedStep[] = list

async function checkSession({ accountBackend, actions, customer, session }: Services): Promise<void> {
  let reply: Validation | null
  try {
    reply = await accountBackend.cached<Validation>('/customer/validate', { isAnswer: isValidation })
  } catch (error) {
    actions.record('token validation error', {}, false, true)
    throw error
  }
  if (reply?.valid) {
    customer.setUser(reply.userId, reply.username)
    actions.record('loading token validation', { valid: true })
    return
  }
  if (reply) await session.endSession('invalidToken')
  else actions.record('token validation no data', {}, false, true)
  throw new Error('The session is not confirmed')
}

const isValidation = (reply: unknown) => typeof (reply as Validation | null)?.valid === 'boolean'

export async function loadCustomer(use: Services): Promise<void> {
  const { build, campusCard, customer, language } = use
  const record = await customer.retrieve().catch((error: unknown) => {
    // Checked in to another site elsewhere: the second answer is that site's.
    if (error === buildingMismatch) return customer.retrieve()
    throw error
  })
  if (!record) throw new Error('Nobody knows the customer yet')
  language.getPreferredLanguage().catch(() => {})
  const paysByPayroll =
    payrollPartners.includes(build.settings.partnerId) &&
    record.building &&
    record.employeeIdentifier?.startsWith('E::') &&
    !record.rawTesselRealId
  if (paysByPayroll) campusCard.checkAndLinkOrla().catch(() => {})
}

async function loadRoles({ account, session }: Services): Promise<void> {
  session.applyRoles(await account.retrieveRoles())
}

async function loadStaffFlag({ account, session }: Services): Promise<void> {
  const reply = await account.isQuorvoEmployee()
  session.learn({ isQuorvoEmployee: !session.state.anonymousLogin && !!reply?.isQuorvoEmployee })
}

async function loadStores(use: Services): Promise<void> {
  const stores = await use.stores.list()
  if (stores[0]) use.nutrition.fetchAllergens(stores[0].id).catch(() => {})
  use.nutrition.fetchDietaryLabels().catch(() => {})
}

/** Whoever has accepted the terms isn't kept waiting for the answer at the next start: it is asked for afterwards. */
async function loadTermsStatus({ loading, session, sso, storage }: Services): Promise<void> {
  const accepted = await storage.getCustomData(TERMS_ACCEPTED).catch(() => null)
  if (accepted && !loading.state.appLoaded) return
  const notAccepted = (await sso.hasNotAcceptedTAC())?.success
  session.learn({ tacStatusNotAccepted: !!notAccepted })
  if (notAccepted !== undefined) void storage.setCustomData(TERMS_ACCEPTED, !notAccepted)
}

/** A choice that an earlier version kept on the phone moves to the backend. */
async function loadDefaultPayment({ defaultPayment, storage }: Services): Promise<void> {
  try {
    await defaultPayment.getDefaultPaymentFromApi()
  } catch {
    const { selectedPaymentType: type, selectedCard } = (await storage.getDefaultPayment()) ?? {}
    const method = type === 'card' ? selectedCard?.id : type
    if (method) await defaultPayment.updateDefaultPayment(method)
  }
}

async function loadFilters({ menuChoices, menuFilters }: Services): Promise<void> {
  const { allergens, dietary, cuisines } = await menuChoices.getFilters()
  if (!dietary) return
  menuFilters.setChosenAllergens(chosen(allergens))
  menuFilters.setChosenDietaryLabels(chosen(dietary))
  menuFilters.setChosenCuisineLabels(chosen(cuisines))
}

const chosen = (choices: Record<string, boolean> = {}) => Object.keys(choices).filter((id) => choices[id])
