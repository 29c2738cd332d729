import { watch } from 'vue'
import { cleanBody } from '../../foundation/http/clean'
import { Busy } from '../../foundation/screens/Busy'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import { KeptList } from '../../foundation/storage/KeptList'
import { generateUUID } from '../../foundation/values/ids'
import { aText, listOrNothing } from '../../foundation/values/reader'
import { askWhetherWanted, isLate } from './lateOrder'
import { heldCredential, renewCredential, type Credential } from './offlineCredential'
import type { SentTradeRequest } from './sentRequest'

/** An order that was placed without a network. */
export interface OfflineOrder extends SentTradeRequest {
  /**
   * The id of the order and of the document that hands it to the backend, so that it is placed once however often that
   * happens.
   */
  offlineOrderId: string
  offlineId: string
  /** Milliseconds since the epoch. */
  appSubmitTime: number
  /** When its owner last said that they want it although its time has passed. Milliseconds since the epoch. */
  wantedAt?: number
  totalPrice: number
  /** The customer whose order it is: others who use the phone don't see it. Early versions didn't say. */
  ownerId?: number
  /** Lets the backend place the order also when its owner has signed out. */
  credential?: Credential
}

const ORDERS = 'offlineOrders'
/** A phone that stays on, such as a kiosk, needs a new credential now and then. */
const HOUR = 60 * 60_000
/** Milliseconds after which the next look at the queue may begin, also where this one gets no answer. */
const PATIENCE = 60_000

/**
 * The orders that wait for a network. The phone keeps each until the backend has it, also through a sign-out: its owner
 * was told that it is placed, and what the cloud's client was given to send is lost when the app is killed.
 */
export class OfflineOrdersService {
  private readonly kept
  /** Orders that the cloud's client still has to send in this run. */
  private readonly underWay = new Set<string>()
  private lastLook: Promise<void> = Promise.resolve()
  private readonly asking = new Busy()

  constructor(private readonly use: Services) {
    this.kept = new KeptList(use, ORDERS, (stored) => (Array.isArray(stored) ? stored.filter(isOrder) : []))
  }

  /** Begins to watch the connection. Called once, at the start of the app. */
  followConnection(): void {
    const { connection, customer, loading, platform } = this.use
    const catchUp = () => void this.catchUp()
    void loading.reached('drawn').then(() => {
      catchUp()
      // People who sign in need a credential, and those who sign out may leave orders.
      watch(() => customer.load()?.id, catchUp)
    })
    watch(() => connection.isOffline, catchUp)
    platform.network.onChange(catchUp)
    setInterval(catchUp, HOUR)
  }

  /** The queued orders of the customer. */
  async getOfflineOrders(): Promise<readonly OfflineOrder[]> {
    await this.kept.read()
    return this.kept.entries.filter(this.isOfCustomer)
  }

  /** Rejects with false unless the phone holds the order: then somebody can be told that it is placed. */
  async queue(order: SentTradeRequest, totalPrice: number): Promise<OfflineOrder> {
    const credential = await heldCredential(this.use)
    const ownerId = this.use.customer.load()?.id
    if (!ownerId || !credential) return Promise.reject(false)
    const id = generateUUID()
    const names = { offlineId: id, offlineOrderId: id, ownerId, credential }
    const queued = { ...order, ...names, appSubmitTime: Date.now(), totalPrice }
    cleanBody(queued)
    await this.kept.change((orders) => [...orders, queued])
    if (!(await this.isKept(id))) {
      this.removeOfflineOrder(id)
      return Promise.reject(false)
    }
    // There may be a network again by now. Without one, the cloud's client would send it at whatever hour.
    void this.catchUp()
    return queued
  }

  removeOfflineOrder(offlineOrderId: string): void {
    void this.kept.change((orders) => orders.filter((order) => order.offlineOrderId !== offlineOrderId))
  }

  /**
   * Answers with the ids of the queued orders that the backend has placed. They leave the queue once the phone knows
   * them as orders: else one of them could be taken for a later order that gets no answer.
   */
  async dropArrived(orders: readonly OfflineOrder[]): Promise<readonly string[]> {
    const { accountBackend, latestOrder, sentOrder } = this.use
    if (!orders.length) return []
    const ids = orders.map(({ offlineOrderId }) => offlineOrderId).join(',')
    const path = `/trade/syncedOfflineId?offlineIds=${ids}`
    const arrived = await accountBackend.get(path, listOrNothing(aText))
    if (!arrived.length) return []
    const known = Promise.any([latestOrder.getOrderBreakdowns(), latestOrder.refreshLatestOrder()])
    if (await known.catch(() => null)) {
      await sentOrder.noteNewest()
      for (const id of arrived) this.removeOfflineOrder(id)
    }
    return arrived
  }

  /** Renews the credential, and hands over what the backend hasn't got yet. */
  catchUp(): Promise<void> {
    // Looks follow one another: two at once would both hand an order over. After a failure, the next time will do.
    this.lastLook = this.lastLook.then(() => settledWithin(PATIENCE, this.handOverLost()))
    return this.lastLook
  }

  private async handOverLost(): Promise<void> {
    const { connection, customer, platform, session, storage } = this.use
    if (connection.isOffline || !platform.network.isOnline()) return
    // The app doesn't know at its start who is signed in.
    if (!customer.load() && (await storage.getLocalToken())) return
    const sameAccount = session.watch()
    if (customer.load()) await this.renewCredentials()
    await this.kept.read()
    const missing: OfflineOrder[] = []
    for (const order of this.kept.entries)
      if (!this.underWay.has(order.offlineOrderId) && !(await platform.cloud.get(pathOf(order))))
        missing.push(order)
    // The backend is asked last: what it takes from the cloud in the meantime has become an order.
    const arrived = await this.dropArrived(missing.filter(this.isOfCustomer))
    if (!sameAccount()) return
    const late: OfflineOrder[] = []
    for (const order of missing.filter(({ offlineOrderId }) => !arrived.includes(offlineOrderId)))
      if (isLate(order, Date.now())) late.push(order)
      else void this.handOver(order)
    // People who have signed out are asked when they come back.
    void this.asking.run(() => this.askAbout(late.filter(this.isOfCustomer)))
  }

  /** Asks whether people still want their late orders. Whoever gives no answer is asked again next time. */
  private async askAbout(late: readonly OfflineOrder[]): Promise<void> {
    for (const order of late) {
      const isWanted = await askWhetherWanted(this.use, order)
      // Somebody else has signed in meanwhile: it isn't theirs to say.
      if (!this.isOfCustomer(order)) break
      if (isWanted === false) this.removeOfflineOrder(order.offlineOrderId)
      if (!isWanted) continue
      const wanted = { ...order, wantedAt: Date.now() }
      await this.kept.change((orders) =>
        orders.map((one) => (one.offlineOrderId === order.offlineOrderId ? wanted : one)),
      )
      void this.catchUp()
    }
  }

  private async handOver(order: OfflineOrder): Promise<void> {
    const { build, config, platform } = this.use
    const {
      offlineOrderId,
      totalPrice: _total,
      ownerId: _owner,
      wantedAt: _word,
      credential,
      ...orderDetails
    } = order
    if (!credential || credential.validUntil <= Date.now()) return
    this.underWay.add(offlineOrderId)
    try {
      const { 'X-Auth-Token': _session, ...headers } = (await config.getHttpConfig()).headers
      const { credential: authToken } = credential
      const data = { authToken, headers, partnerId: build.settings.partnerId, orderDetails }
      await platform.cloud.set(pathOf(order), { data })
      // Its owner has signed out, and nobody asks any more what has become of it.
      if (!this.isOfCustomer(order)) this.removeOfflineOrder(offlineOrderId)
    } catch {
      // The order stays on the phone, and is handed over again.
    } finally {
      this.underWay.delete(offlineOrderId)
    }
  }

  private readonly isOfCustomer = ({ ownerId }: OfflineOrder): boolean => {
    const id = this.use.customer.load()?.id
    return id !== undefined && (ownerId ?? id) === id
  }

  /** Looks for the order on the phone, as a write that fails isn't reported. */
  private async isKept(id: string): Promise<boolean> {
    const stored = await this.use.storage.getCustomData<OfflineOrder[]>(ORDERS).catch(() => null)
    return !!stored?.some(({ offlineOrderId }) => offlineOrderId === id)
  }

  /** Fetches a credential for orders to come, and for those that wait. */
  private async renewCredentials(): Promise<void> {
    const credential = await renewCredential(this.use)
    if (!credential) return
    const ownerId = this.use.customer.load()?.id
    await this.kept.change((orders) =>
      orders.some(this.isOfCustomer)
        ? orders.map((order) => (this.isOfCustomer(order) ? { ...order, ownerId, credential } : order))
        : orders,
    )
  }
}

/** Whether an entry is an order. A damaged one, which nobody can place, must hold up none of the others. */
const isOrder = (stored: Partial<OfflineOrder> | null): stored is OfflineOrder =>
  !!stored?.offlineOrderId && Array.isArray(stored.cart) && stored.cart.every(isLine)

const isLine = (line: OfflineOrder['cart'][number] | null) => !!line?.menuItemLevelId

const pathOf = ({ offlineOrderId }: OfflineOrder) => `offlineTrades/${offlineOrderId}`
