import { isReactive, isRef } from 'vue'
import { expect, test, vi } from 'vitest'
import { startSignedIn } from '../../testing/phone'

/** Fields that stay when a customer signs out, by what they belong to. A new one that may stay is named here. */
const staying = {
  app: `platform navigation events build edition display connection loading storage config http texts versions
    currency connectivityPolling errorReports.apiKey savedBaskets.kept.key`,
  phone: 'brightness geolocation printer login language.ofPhone language.asked',
  caterer: `partner.partner partner.application partner.countries partner.languages language.state images faq
    perks supportProblems freedompay.countries judopay.countries`,
  site: `stores.state.stores storeDetails redspot modifiers nutrition theme paymentProvider subscriptions sso.providers
    announcements.state.byBuilding appInstructions`,
  /** Orders of which their owner was told that they are placed. */
  waitingOrders: 'offlineOrders.kept',
  /** Payments that may have gone through. */
  payments: 'orderPayments.kept topUps.notes.kept topUps.notes.unkept',
  /** A link that was tapped before the sign-in, and waits for it. */
  link: `pendingLink.state.storeId pendingLink.state.defaultOrderType pendingLink.state.menuItemLevelQrCodes
    pendingLink.state.subcategoryCodeQrCodes pendingLink.state.eposCartCode
    pendingLink.state.deepLinkRedirectObject pendingLink.tooEarly`,
  /** What people have dismissed, which stays away when they sign in again. */
  putAway: 'orderToRate.lastRefresh latestOrderBanner.state.dismissedOrderId',
  workUnderWay: `search partner.underWay partner.coming session.ending user.offer user.timers credit.buying
    customer.version errorReports.recorded buildings.state.isNewBuildingCheckIn tillBasket.fetching offlineOrders.underWay offlineOrders.asking
    orderSending.isSending pricing.questions`,
}
const stays = new Set(Object.values(staying).flatMap((names) => names.split(/\s+/)))

type Holder = Record<string, unknown>

interface Field {
  name: string
  holder: Holder
  key: string
}

const isHolder = (value: unknown): value is Holder => typeof value === 'object' && value !== null

/** Every place where something is kept, in private fields and in the parts of a service too. */
function fieldsOf(holder: object, path = ''): Field[] {
  const all = holder as Holder
  return Object.keys(all).flatMap((key) => {
    const name = path + key
    if (key === 'use' || stays.has(name)) return []
    const value = all[key]
    if (typeof value === 'function' || value instanceof Promise) return []
    if (isRef(value))
      return 'effect' in value ? [] : [{ name, holder: value as unknown as Holder, key: 'value' }]
    return isPart(value) && !isReactive(holder) ? fieldsOf(value, `${name}.`) : [{ name, holder: all, key }]
  })
}

function isPart(value: unknown): value is object {
  if (!isHolder(value) || Array.isArray(value) || value instanceof Map || value instanceof Set) return false
  return isReactive(value) || value.constructor !== Object
}

/** A value that passes for any other: it can be called, and so can everything in it. */
const trace: unknown = new Proxy(() => {}, { get: () => () => undefined })

/** A value of the same kind that can be told from all others. */
function marked(value: unknown): unknown {
  if (typeof value === 'string') return 'of the first customer'
  if (typeof value === 'number') return 4711
  if (typeof value === 'boolean') return !value
  if (Array.isArray(value)) return [trace]
  if (value instanceof Set) return new Set([trace])
  if (value instanceof Map) return new Map([[4711, trace]])
  return value ? { ...value, 4711: trace } : trace
}

function isMarked(value: unknown, mark: unknown): boolean {
  if (value instanceof Map || value instanceof Set) return [...value.values()].includes(trace)
  return isHolder(value) ? Object.values(value).includes(trace) : value === mark
}

test('whatever the services know of a customer, they forget at the sign-out', async () => {
  const { services, disk } = await startSignedIn()
  const fields = fieldsOf(services).map((field) => ({ ...field, mark: marked(field.holder[field.key]) }))
  for (const { holder, key, mark } of fields) holder[key] = mark
  await services.session.endSession('menu')
  const left = () => fields.filter(({ holder, key, mark }) => isMarked(holder[key], mark))
  // The texts of the phone's own language may have to come first.
  const advice = 'Clear these fields on `userLogOut`, or name them above if they may stay.'
  await vi.waitFor(() =>
    expect(
      left().map(({ name }) => name),
      advice,
    ).toEqual([]),
  )
  expect([...disk.values.keys()]).toEqual([])
})
