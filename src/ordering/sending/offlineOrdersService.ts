import { watch } from 'vue'
import { cleanBody } from '../../foundation/http/clean'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import { KeptList } from '../../foundation/storage/keptList'
import { generateUUID } from '../../foundation/values/ids'
import { aText, listOrNothing } from '../../foundation/values/reader'
import type { SentTradeRequest } from './sentRequest'

type Uses = Pick<
  Services,
  | 'accountBackend'
  | 'build'
  | 'config'
  | 'connection'
  | 'customer'
  | 'events'
  | 'platform'
  | 'session'
  | 'storage'
>

/** An order that was placed without a network. */
export interface OfflineOrder extends SentTradeRequest {
  /** Also of the document that hands it to the backend, so that it is placed once however often that happens. */
  offlineOrderId: string
  offlineId: string
  /** Milliseconds since the epoch. */
  appSubmitTime: number
  totalPrice: number
}

/** Lets the backend place this customer's queued orders, and nothing else. */
interface Credential {
  credential: string
  /** Milliseconds since the epoch. */
  validUntil: number
}

const ORDERS = 'offlineOrders'
const CREDENTIAL = 'offlineCredential'
/** A phone that stays on, such as a kiosk, needs a new credential now and then. */
const HOUR = 60 * 60_000
/** An answer that never comes holds up no later look. */
const PATIENCE = 60_000

/**
 * The orders that wait for a network. The phone keeps each until the backend has it: what the document store was given
 * to send is lost when the app is killed.
 */
export class OfflineOrdersService {
  private readonly kept
  /** Orders that the document store still has to send in this run. */
  private readonly underWay = new Set<string>()
  private lastLook: Promise<void> = Promise.resolve()

  constructor(private readonly use: Uses) {
    this.kept = new KeptList<OfflineOrder>(use, ORDERS, (stored) => (Array.isArray(stored) ? stored : []))
    use.events.on('userLogOut', () => this.kept.forget())
  }

  /** Called once, at the start of the app. */
  followConnection(): void {
    const { connection, platform } = this.use
    const catchUp = () => void this.catchUp()
    watch(() => connection.isOffline, catchUp)
    platform.network.onChange(catchUp)
    setInterval(catchUp, HOUR)
  }

  async getOfflineOrders(): Promise<readonly OfflineOrder[]> {
    await this.kept.read()
    return this.kept.entries
  }

  /** Rejects with false unless the phone holds the order: then somebody can be told that it is placed. */
  async queue(order: SentTradeRequest, totalPrice: number): Promise<OfflineOrder> {
    const credential = await this.getCredential()
    if (!this.use.customer.load()?.id || !credential) return Promise.reject(false)
    const id = generateUUID()
    const queued = { ...order, offlineId: id, appSubmitTime: Date.now(), offlineOrderId: id, totalPrice }
    cleanBody(queued)
    await this.kept.change((orders) => [...orders, queued])
    if (!(await this.isKept(id))) {
      this.removeOfflineOrder(id)
      return Promise.reject(false)
    }
    void this.handOver(queued, credential)
    return queued
  }

  removeOfflineOrder(offlineOrderId: string): void {
    void this.kept.change((orders) => orders.filter((order) => order.offlineOrderId !== offlineOrderId))
  }

  /** The ids of those that have become orders. */
  async syncedOfflineId(orders: readonly OfflineOrder[]): Promise<readonly string[]> {
    const ids = orders.map(({ offlineOrderId }) => offlineOrderId).join(',')
    const path = `/trade/syncedOfflineId?offlineIds=${ids}`
    return (await this.use.accountBackend.get(path, listOrNothing(aText))) ?? []
  }

  /** Renews the credential, and hands over again what has got lost. */
  catchUp(): Promise<void> {
    // One after the other, or an order would be handed over by both. After a failure, the next time will do.
    this.lastLook = this.lastLook.then(() => settledWithin(PATIENCE, this.handOverLost()))
    return this.lastLook
  }

  private async handOverLost(): Promise<void> {
    const { connection, customer, platform, session } = this.use
    if (!customer.load() || connection.isOffline || !platform.network.isOnline()) return
    const sameAccount = session.watch()
    // Without a new one, the last may still hold.
    await this.renewCredential().catch(() => {})
    const credential = await this.getCredential()
    if (!credential) return
    const missing: OfflineOrder[] = []
    for (const order of await this.getOfflineOrders())
      if (!this.underWay.has(order.offlineOrderId) && !(await platform.cloud.get(placeOf(order))))
        missing.push(order)
    if (!missing.length) return
    // Asked last: what the backend takes from the document store in the meantime has become an order.
    const synced = await this.syncedOfflineId(missing)
    if (!sameAccount()) return
    for (const order of missing)
      if (synced.includes(order.offlineOrderId)) this.removeOfflineOrder(order.offlineOrderId)
      else void this.handOver(order, credential)
  }

  private async handOver(order: OfflineOrder, authToken: string): Promise<void> {
    const { build, config, platform } = this.use
    const { offlineOrderId, totalPrice: _totalPrice, ...orderDetails } = order
    this.underWay.add(offlineOrderId)
    try {
      const { 'X-Auth-Token': _session, ...headers } = (await config.getHttpConfig()).headers
      const data = { authToken, headers, partnerId: build.settings.partnerId, orderDetails }
      await platform.cloud.set(placeOf(order), { data })
    } catch {
      // It stays on the phone, and is handed over again.
    } finally {
      this.underWay.delete(offlineOrderId)
    }
  }

  /** A failing store doesn't say so when it is written to. */
  private async isKept(id: string): Promise<boolean> {
    const stored = await this.use.storage.getCustomData<OfflineOrder[]>(ORDERS).catch(() => null)
    return !!stored?.some(({ offlineOrderId }) => offlineOrderId === id)
  }

  private async getCredential(): Promise<string | null> {
    const kept = await this.use.storage.getCustomData<Credential>(CREDENTIAL).catch(() => null)
    return kept && kept.validUntil > Date.now() ? kept.credential : null
  }

  private async renewCredential(): Promise<void> {
    const { accountBackend, storage } = this.use
    const issued = await accountBackend.get<Credential>('/trade/offlineCredential')
    if (issued?.credential) await storage.setCustomData(CREDENTIAL, issued)
  }
}

const placeOf = ({ offlineOrderId }: OfflineOrder) => `offlineTrades/${offlineOrderId}`

declare module '../../foundation/services' {
  interface Services {
    readonly offlineOrders: OfflineOrdersService
  }
}
