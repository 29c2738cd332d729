import type { Services } from '../../foundation/services'
import { AIFI_FIRESTORE_COLLECTION } from '../../foundation/settings/catalogue'
import type { OpenWindow } from '../../platform/platform'
import { aifiOrdersReader, type AifiOrder } from './aifiOrder'
import { fridgeOrders, type FridgeOrder } from './fridgeOrder'

/** Means that pay before the door opens: a saved card, or in its place a campus-card tender. */
interface EntryPayment {
  storeId: number
  card?: { id: number | string; type?: string | null } | null
  tesselTenderId?: number | null
}

/** The bank may want to see the customer before it holds the amount. */
interface CardAuthentication {
  requires_action?: boolean
  payment_intent_client_secret?: string
}

interface AifiPayment extends CardAuthentication {
  payment_intent_id?: string
  aifiPaymentId?: number
}

/** Text of the code that opens the door, and the visit that it begins. */
interface AifiEntry {
  code: string
  sessionId: string
}

interface JwoEntry {
  scanKeyCode: string
  sessionId: string
}

export interface VendingReply extends CardAuthentication {
  success?: boolean
  message?: string
  selectaTransactionId?: number | string
}

/** Milliseconds for which money that is held opens its door: the next tap holds none again. */
const HELD = 600_000

/** Milliseconds that people may take before an open fridge. */
const FRIDGE_PATIENCE = 10 * 60_000

type Reply<Record> = Promise<Record | null>

/** Shops without tills and vending fridges: paying before the door opens, and the code that opens it. */
export class AutonomousStoresService {
  /** The amount is null when nothing came to be held. */
  private held: { amount: Promise<unknown>; by: string; time: number } | null = null

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => (this.held = null))
  }

  /**
   * Holds money once for a door that hasn't opened yet, also when people look at other screens meanwhile. `by`: the door,
   * and what pays there. Null: nothing is held.
   */
  async holdOnce<Amount>(by: string, hold: () => Promise<Amount | null>): Promise<Amount | null> {
    const { held } = this
    if (held?.by === by && Math.abs(Date.now() - held.time) < HELD) {
      // The bank may not have answered yet.
      const known = await held.amount
      if (known !== null) return known as Amount
    }
    const amount = hold()
    this.held = { amount: amount.catch(() => null), by, time: Date.now() }
    return amount
  }

  /** The door has opened, or may have: from now on, the next tap is another purchase. */
  spendHeld(): void {
    this.held = null
  }

  aifiPayment({ storeId, card, tesselTenderId = null }: EntryPayment): Reply<AifiPayment> {
    const mainChargeAccountType = card?.type ?? null
    return this.ask('/aifi/payment', {
      cardId: card?.id ?? null,
      storeId,
      mainChargeAccountType,
      tesselTenderId,
    })
  }

  aifiEntry(
    paymentIntentId: string | null,
    paymentType: string | null,
    aifiPaymentId: number,
  ): Reply<AifiEntry> {
    const body = { paymentIntentId, mainChargeAccountType: paymentType, aifiPaymentId }
    return this.ask('/aifi/generateQRCode', body)
  }

  /** Closes the window with the code once somebody went in with it. The result ends the waiting. */
  aifiEntryListener(entryWindow: Pick<OpenWindow<unknown>, 'close'>, sessionId: string): () => void {
    const stop = this.use.platform.cloud.watch(`${AIFI_FIRESTORE_COLLECTION}/${sessionId}`, (visit) => {
      if (!visit) return
      stop()
      this.use.brightness.checkAndResetBrightness()
      entryWindow.close()
    })
    return stop
  }

  getAifiOrderList(): Reply<{ orderList: AifiOrder[] }> {
    return this.use.accountBackend.post('/aifi/orders', {}, aifiOrdersReader)
  }

  jwoPayment({
    storeId,
    card,
    tesselTenderId = null,
  }: EntryPayment): Reply<CardAuthentication & { jwoPaymentId?: number }> {
    return this.ask('/jwo/payment', { cardId: card?.id ?? null, storeId, tesselTenderId })
  }

  jwoEntry(storeId: number, jwoPaymentId: number): Reply<JwoEntry> {
    return this.ask('/jwo/generateQRCode', { storeId, jwoPaymentId })
  }

  /**
   * Has money held for a visit. `transactionId`: what the card's bank has agreed to. `isToken`: it wasn't asked, and
   * the saved card pays.
   */
  deligoPayment(payment: {
    cardId: number | string | null
    transactionId: string | null
    storeId: number
    tesselTenderId?: number | null
    isToken: boolean
  }): Reply<CardAuthentication & { deligoPaymentId?: number }> {
    return this.ask('/deligo/payment', { ...payment, tesselTenderId: payment.tesselTenderId ?? null })
  }

  deligoEntry(storeId: number, deligoPaymentId: number): Reply<{ qrCode: string }> {
    return this.ask('/deligo/generateQRCode', { storeId, deligoPaymentId })
  }

  selectaPayment(
    cardId?: number | string | null,
    storeId?: number,
    isAllowanceSelected = false,
  ): Reply<VendingReply> {
    return this.ask('/selecta/preAuth', { cardId: cardId ?? '', storeId: storeId ?? 0, isAllowanceSelected })
  }

  /** Connects the phone with a fridge. `data`: the fridge's code, as JSON text. `token`: the card's id. */
  selectaConnect(connection: {
    data: string
    token: number | string
    storeId: number
    isAllowanceSelected: boolean
    selectaTransactionId: number | string
  }): Reply<VendingReply> {
    return this.ask('/selecta/connectV2', { ...connection })
  }

  /** Asks for the receipt, which comes when the fridge is shut again. */
  selectaReceipt(selectaTransactionId: number | string, isAllowanceSelected = false): Reply<VendingReply> {
    const body = { selectaTransactionId, isAllowanceSelected }
    return this.use.accountBackend.post('/selecta/receiptV2', body, undefined, FRIDGE_PATIENCE)
  }

  getSelectaOrderList(): Reply<{ orderList: FridgeOrder[] }> {
    return this.use.accountBackend.cached('/selecta/orders', fridgeOrders)
  }

  private ask<Record>(path: string, body: object): Reply<Record> {
    return this.use.accountBackend.post(path, body)
  }
}
