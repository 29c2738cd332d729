/*
 * Fetches the data that the bench pages show from the backend under `/partner`, in one fixed
 * customer session. Nearly all requests go through `ask`, which turns a path and an optional body
 * into a typed reply; a few callers unwrap or combine what comes back. `followOrder` goes around
 * it, because its answer is a stream that is read piece by piece. Nothing is kept between calls,
 * so each one asks anew.
 */
import type { Building } from '../../src/buildings/building'
import type { MenuItem, StoreMenu } from '../../src/catalogue/records/menu'
import type { ModifierGroup } from '../../src/catalogue/records/modifiers'
import type { Store } from '../../src/catalogue/records/store'
import type { Allowance } from '../../src/customer/allowance'
import type { AnnouncementCategory } from '../../src/engagement/AnnouncementsService'
import type { Customer } from '../../src/customer/customer'
import type { CreditRenewal } from '../../src/customer/records'
import type { Trade } from '../../src/orders/records/trade'

/**
 * The reply type is only asserted by the caller, not checked against the JSON that arrives.
 */
async function ask<Reply>(path: string, sent?: object): Promise<Reply> {
  const headers = { 'X-Auth-Token': 'session-of-maya' }
  // Any object makes this a POST, even an empty one as in `askOrders`; without `sent`, spreading
  // `undefined` below leaves the default GET.
  const question = sent && { method: 'POST', body: JSON.stringify(sent) }
  const reply = await fetch(`/partner${path}`, { headers, ...question })
  return reply.json() as Promise<Reply>
}

export const askCustomer = () => ask<Customer>('/customer/retrieve')
export const askBuildings = () => ask<Building[]>('/building/list')
export const askStore = (storeId: number) => ask<Store>('/store/retrieve', { storeId })
export const askLoyaltyOrders = () => ask<Trade[]>('/trade/getLoyaltyTrades', { offset: 0 })
export const askStores = () => ask<Store[]>('/store/listV2')
export const askMenu = async (storeId: number) =>
  (await ask<[{ menu: StoreMenu }]>(`/menu/listV4?storeIds=${storeId}`))[0].menu
/** The dishes of all outlets of the site. */
export async function askDishes(): Promise<MenuItem[]> {
  // A store without a list of buildings yields `undefined` here, and so drops out.
  const stores = (await askStores()).filter(({ buildingIdList }) => buildingIdList?.includes(1))
  // All menus are asked for at once and keep the order of the stores; one failed request fails the
  // whole call.
  const menus = await Promise.all(stores.map(({ id }) => askMenu(id)))
  // A dish on the menus of two stores appears twice, since nothing removes duplicates.
  return menus.flat().flatMap(({ menuSubcategories }) => menuSubcategories.flatMap((part) => part.menuItems))
}
export const askFavourites = () => ask<number[]>('/customer/getMenuItemFavourites')
export const askModifiers = (storeId: number) => ask<ModifierGroup[]>(`/modifier?storeId=${storeId}`)
export const askPrice = (cart: readonly object[]) =>
  ask<{ cartPrice: number }>('/cart', { storeId: 11, type: 7, cart })
export const askCredit = () => ask<{ creditAmount: number }>('/customer/creditAmount')
export const askCards = () =>
  ask<{ id: string; card: { brand: string; last4: string } }[]>('/card/listPaymentMethods')
export const askAutoTopUp = () => ask<{ creditRenewal: CreditRenewal }>('/customer/creditRenewalStatus')
export const askAllowances = () =>
  ask<Allowance[]>('/customer/employeeAllowance', { storeId: 11, buildingId: 1, tradeType: 7 })

export const askRecentLines = () =>
  ask<{ id: number; menuItemLevelId: number }[]>('/trade/tradesMenuItemLevels')
export const askNews = () => ask<AnnouncementCategory[]>('/announcements/list', { buildingId: 1 })

interface Named {
  id: number
  name: string
  photoFilename?: string
}
export const askAllergens = (storeId: number) => ask<Named[]>('/nutrition/allergensV2', { storeId })
export const askDietaryLabels = () => ask<Named[]>('/nutrition/dietaryLabels')

export interface Orders {
  pendingTrades: Trade[]
  completedTrades: Trade[]
}
export const askOrders = () => ask<Orders>('/trade/fullListBreakdown', {})
export const askReceipts = async () =>
  (await ask<{ trades: Trade[] }>('/trade/paginatedList?pageSize=10')).trades

/** Hears of every change of an order, one a line. */
export async function followOrder(id: number, tell: (order: Trade) => void): Promise<void> {
  const body = JSON.stringify([{ watcher: 1, path: `trades/${id}` }])
  const { body: news } = await fetch('/partner/cloud/watch', { method: 'POST', body })
  const reader = news!.pipeThrough(new TextDecoderStream()).getReader()
  // Holds the unfinished line between two reads, as the pieces of a stream can end anywhere.
  let rest = ''
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    const lines = (rest + part.value).split('\n')
    // After the pieces `{"a":1}\n{"b"` and `:2}\n`, the first read leaves `{"b"` here, and the
    // second completes it to `{"b":2}` and leaves an empty string. `split` gives at least one
    // element, so `pop` finds one.
    rest = lines.pop()!
    for (const line of lines)
      if (line) tell((JSON.parse(line) as { record: { tradeJson: Trade } }).record.tradeJson)
  }
}

/**
 * Amounts are whole pence: 750 becomes £7.50, and 5 becomes £0.05.
 */
export const pounds = (pence: number) => `£${(pence / 100).toFixed(2)}`
