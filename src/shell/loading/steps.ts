import { buildingMismatch } from '../../customer/customerService'
import type { Validation } from '../../customer/userService'
import type { Services } from '../../foundation/services'
import { payrollPartners } from '../../foundation/settings/clients/payroll'

/**
 * How long the first screen waits for an answer: `always`, until it comes; for a `while`, and no longer than until a
 * refusal; `never`.
 */
type Wait = 'always' | 'while' | 'never'

/** Asks, and hands the answer to its owner. Rejects without an answer. */
type Run = (use: Services) => Promise<unknown>

/**
 * All that is gathered around the first screen: what it waits for before it comes, the rest right after. For both,
 * stored answers serve. Then nearly all run again and bring everything up to date.
 */
const list = [
  ['session', 'always', checkSession],
  ['customer', 'always', loadCustomer],
  ['roles', 'while', loadRoles],
  ['staff', 'never', loadStaffFlag],
  ['partner', 'always', ({ partner }) => partner.whenLoaded()],
  ['stores', 'always', ({ stores }) => stores.list()],
  ['favouriteStores', 'never', ({ stores }) => stores.getFavourites()],
  ['favouriteItems', 'never', ({ menuChoices }) => menuChoices.retrieveMenuItemFavourites()],
  ['notifications', 'never', ({ recentNotifications }) => recentNotifications.retrieveRecentNotifications()],
  ['closedNews', 'never', ({ announcements }) => announcements.fetchClosedNewsAndPromos()],
  ['buildings', 'always', ({ buildings }) => buildings.refresh()],
  ['itemPromotions', 'never', ({ promotions }) => promotions.menuItemPromotions()],
  ['firstOrderDiscount', 'never', ({ promotions }) => promotions.firstOrderDiscountMenuItems()],
  ['reservation', 'never', ({ reservations }) => reservations.getLatestReservationSlot()],
  ['campusCards', 'never', ({ tesselAccounts }) => tesselAccounts.tesselAllAccountDetails()],
  ['terms', 'while', loadTermsStatus],
  ['application', 'never', ({ partner }) => partner.retrieveApplication()],
  ['currencies', 'never', ({ currency }) => currency.fetchCurrencies()],
  ['dietaryLabels', 'never', ({ nutrition }) => nutrition.fetchDietaryLabels()],
  ['cuisines', 'never', ({ nutrition }) => nutrition.fetchCuisineLabels()],
  ['recentOrders', 'never', ({ orders }) => orders.lastTenOrders()],
  ['orderedItems', 'never', ({ orders }) => orders.lastOrderedMenuItemLevels()],
  ['favouriteOrder', 'never', ({ orders }) => orders.fetchFavouriteOrder()],
  ['timeSaved', 'never', ({ orders }) => orders.timeSaved()],
  ['defaultPayment', 'never', loadDefaultPayment],
  ['filters', 'never', loadFilters],
] as const satisfies readonly [name: string, Wait, Run][]

export type StepName = (typeof list)[number][0]

export interface LoadingStep {
  name: StepName
  wait: Wait
  run: Run
}

export const steps: readonly LoadingStep[] = list.map(([name, wait, run]) => ({ name, wait, run }))
export const beforeFirstScreen = steps.filter(({ wait }) => wait !== 'never')
export const afterFirstScreen = steps.filter(({ wait }) => wait === 'never')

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

async function loadCustomer(use: Services): Promise<void> {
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

export async function loadRoles({ account, session }: Services): Promise<void> {
  session.applyRoles(await account.retrieveRoles())
}

async function loadStaffFlag({ account, session }: Services): Promise<void> {
  const reply = await account.isQuorvoEmployee()
  session.learn({ isQuorvoEmployee: !session.state.anonymousLogin && !!reply?.isQuorvoEmployee })
}

const TERMS_ACCEPTED = 'termsAccepted'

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
