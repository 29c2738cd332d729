import { unlessRefused } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import {
  aFlag,
  anAmount,
  anId,
  aText,
  aTime,
  listOrNothing,
  recordOf,
  type Reader,
} from '../foundation/values/reader'
import type { SuccessReply } from './records'

interface LinkReply extends SuccessReply {
  tesselRealId?: string | null
}

const linkReader = recordOf<LinkReply>({ 'success?': aFlag, 'message?': aText, 'tesselRealId?': aText })

/** An order that a purse of the campus card has paid. Amounts are in the lowest unit. */
export interface TesselTrade {
  tradeId: number
  storeName: string
  requestedCompletionTime: number
  amount: number
  refundAmount: number
}

const tradeReader = recordOf<TesselTrade>({
  tradeId: anId,
  storeName: aText,
  requestedCompletionTime: aTime,
  amount: anAmount,
  refundAmount: anAmount,
})

/** A till code of digits may come as a number. A web page that answers instead of the backend is no code. */
const codeReader: Reader<string> = {
  read: (reply) => {
    const code = Number.isSafeInteger(reply) ? String(reply) : reply
    return typeof code === 'string' && !/[\s<>]/.test(code) ? code : undefined
  },
}

/** The pass itself, or the address under which it lies. */
export interface WalletPassReply extends SuccessReply {
  successful?: boolean
  appleWalletPassUrl?: string
  passUrl?: string
  url?: string
  passBase64?: string
}

/** The customer's Tessel campus card, Orla (paying through the payroll) and the employee badge. */
export class CampusCardService {
  constructor(private readonly use: Services) {}

  /** Fetches the text of the code that the card shows to a till; empty: it can't be shown. */
  fetchTesselToken = () => this.use.accountBackend.get('/customer/fetchTesselToken', codeReader)
  showTesselQrPaymentOption = () => this.use.accountBackend.get<SuccessReply>('/tessel/displayPaymentOption')
  getTesselCardQrCode = (selectedCard: unknown) =>
    this.use.accountBackend.post<SuccessReply & { qrData?: string }>('/tessel/getQr', { selectedCard })
  getTesselTrades = (tenderId: number) =>
    this.use.accountBackend.cached(
      `/trade/tradesForTesselId?tenderId=${tenderId}`,
      listOrNothing(tradeReader),
    )

  /** Whether the customer may pay through the payroll. */
  orlaCheck = () =>
    this.use.accountBackend.get<SuccessReply & { isOrlaEnabled?: boolean }>('/tessel/orlaCheck')
  registerEmployee = () => this.use.accountBackend.get<SuccessReply>('/tessel/registerEmployee')
  generateEmployeeAppleWalletPass = () =>
    this.use.accountBackend.post<WalletPassReply>('/customer/badgeAppleWalletPass')

  /** Links the card at once; the empty text unlinks it. */
  updateTesselRealId(tesselRealId: string): Promise<unknown> {
    void this.use.customer.change({ tesselRealId })
    return unlessRefused(this.use.accountBackend.post('/customer/updateTesselRealId', { tesselRealId }))
  }

  /** Sends a code to the address under which the card is known. */
  sendAltVerificationEmail = (email: string) =>
    this.use.accountBackend.post('/customer/sendAltVerificationEmail', { email })

  async verifyAltEmail(email: string, verificationCode: string): Promise<LinkReply | null> {
    const body = { email, verificationCode }
    const reply = await this.use.accountBackend.post<LinkReply>('/customer/verifyAltEmail', body)
    if (reply?.success && reply.tesselRealId) await this.link(reply.tesselRealId)
    return reply
  }

  async checkAndLinkOrla(): Promise<LinkReply | null> {
    const reply = await this.use.accountBackend.cached('/tessel/checkAndLinkOrla', linkReader)
    if (reply?.success) await this.link(reply.tesselRealId ?? '')
    return reply
  }

  private link(tesselRealId: string): Promise<void> {
    return this.use.customer.change({ tesselRealId, rawTesselRealId: tesselRealId })
  }
}
