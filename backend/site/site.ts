import { MemoryCloud } from '../../src/platform/cloud/memory'
import type { AwaitedOrder } from '../orders/hostedPayments'
import { NextMishap } from '../orders/mishap'
import { buildingRoles, buildings } from './buildings'
import { CardHost } from './CardHost'
import { PlayedCards } from './PlayedCards'
import { Judopay } from './Judopay'
import { engagement } from './engagement'
import { Fridge } from './Fridge'
import { HostedPayments } from './HostedPayments'
import { IssuerTokens } from './issuers'
import { lockers } from './lockers'
import { MailedCodes } from './MailedCodes'
import { announce, menus } from './menus'
import { nutrition } from './nutrition'
import { offers } from './offers'
import { OfflineCredentials } from './OfflineCredentials'
import { partner } from './partner'
import { people } from './people'
import type { Printout } from './printouts'
import { providerBuildings } from './providerSites'
import { references } from './references'
import { Sessions } from './Sessions'
import { SignOn } from './SignOn'
import { SignIn } from './SignIn'
import { Statement } from './Statement'
import { stores } from './stores'
import { texts } from './texts'
import { tillBaskets } from './tillBaskets'
import { tills } from './tills'
import { Trades, type TradeRecord } from './Trades'
import { visits } from './visits'

interface RecurringOrder {
  id: number
  customerId: number
  tradeId?: number
  live: boolean
}

/** The state of one demonstration site. Each call makes a fresh one, as it is before anybody has used it. */
export function createSite(now = new Date()) {
  const cloud = new MemoryCloud()
  const kitchens = menus(now)
  const statement = new Statement()
  const cardProvider = new PlayedCards(statement)
  for (const [storeId, kitchen] of kitchens) announce(cloud, storeId, kitchen)
  return {
    cloud,
    cardProvider,
    judopay: new Judopay(cardProvider, statement),
    statement,
    cardHost: new CardHost(),
    /** Amounts that gift cards were to pay, by their transactions. */
    redeemedGiftCards: new Map<string, number>(),
    /** The oldest build that may still be used, and the newest one. */
    versions: { oldest: '2.0.0', latest: '2.35.20' },
    partner: partner(),
    texts,
    buildings: [...buildings(), ...providerBuildings()],
    buildingRoles: buildingRoles(),
    stores: stores(now),
    tills: tills(),
    lockers: lockers(),
    references: references(),
    mealPlans: [
      { id: 1, name: 'Five lunches a week', price: 3250, currency: 'gbp' },
      { id: 2, name: 'Soup on Fridays', price: 450, currency: 'gbp' },
    ],
    menus: kitchens,
    /** Ids of the subcategories that a meeting room may order from, by room. */
    roomSubcategories: { 532: [5301, 5303] } as Record<string, number[]>,
    /** Names of collection points that subcategories have of their own. */
    subcategoryCollectionPoints: {} as Record<string, string>,
    /** Ids of items for which customers want choices, by outlet. */
    menuFeedback: new Map<number, number[]>(),
    ...offers(kitchens),
    trades: new Trades(cloud, kitchens, now),
    visits: visits(now),
    /** First names of people at the door of a shop without tills, by the name of their visit. */
    doors: new Map<string, string>(),
    fridge: new Fridge(),
    recurringOrders: [] as RecurringOrder[],
    /** Ratings of the app, the oldest first. */
    appRatings: [] as object[],
    /** Receipts that the site has sent by e-mail, the oldest first. */
    mailedReceipts: [] as { email: string; order: TradeRecord }[],
    /** Tickets of the printers, the newest first. */
    printouts: [] as Printout[],
    mishap: new NextMishap(),
    offlineCredentials: new OfflineCredentials(),
    hostedPayments: new HostedPayments(),
    /** Orders that wait for a payment, by its reference. */
    awaitedOrders: new Map<string, AwaitedOrder>(),
    tillBaskets: tillBaskets(kitchens),
    nutrition: nutrition(),
    ...engagement(),
    accounts: people(now),
    sessions: new Sessions(cloud),
    mailedCodes: new MailedCodes(),
    signIn: new SignIn(),
    signOn: new SignOn(),
    issuerTokens: new IssuerTokens(),
    ageConsents: [] as object[],
    /** The action records that the app has sent, the oldest first. */
    actions: [] as object[],
  }
}

export type Site = ReturnType<typeof createSite>
