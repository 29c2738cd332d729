import type { Services } from '../foundation/services'
import type { Customer } from './customer'

type Uses = Pick<Services, 'accountBackend' | 'customer' | 'storage'>

interface Outcome {
  success?: boolean
  message?: string
}

interface LinkReply extends Outcome {
  tesselRealId?: string | null
}

/** The pass itself, or the address under which it lies. */
export interface WalletPassReply extends Outcome {
  successful?: boolean
  appleWalletPassUrl?: string
  passUrl?: string
  url?: string
  passBase64?: string
}

/** The customer's Tessel campus card, Orla (paying through the payroll) and the employee badge. */
export class CampusCardService {
  constructor(private readonly use: Uses) {}

  /** Shown in the card's QR code beside its id; empty when the code can't be shown. */
  fetchTesselToken = () => this.use.accountBackend.get<string>('/customer/fetchTesselToken')
  showTesselQrPaymentOption = () => this.use.accountBackend.get<Outcome>('/tessel/displayPaymentOption')
  getTesselCardQrCode = (selectedCard: unknown) =>
    this.use.accountBackend.post<Outcome & { qrData?: string }>('/tessel/getQr', { selectedCard })
  getTesselTrades = (tenderId: number) =>
    this.use.accountBackend.cached<unknown[]>(`/trade/tradesForTesselId?tenderId=${tenderId}`)

  /** Whether the customer may pay through the payroll. */
  orlaCheck = () => this.use.accountBackend.get<Outcome & { isOrlaEnabled?: boolean }>('/tessel/orlaCheck')
  registerEmployee = () => this.use.accountBackend.get<Outcome>('/tessel/registerEmployee')
  generateEmployeeAppleWalletPass = () =>
    this.use.accountBackend.post<WalletPassReply>('/customer/badgeAppleWalletPass')

  /** The empty text unlinks. Shows at once. */
  updateTesselRealId(tesselRealId: string): Promise<unknown> {
    this.change({ tesselRealId })
    return this.use.accountBackend.post('/customer/updateTesselRealId', { tesselRealId })
  }

  /** Sends a code to the address under which the card is known. */
  sendAltVerificationEmail = (email: string) =>
    this.use.accountBackend.post('/customer/sendAltVerificationEmail', { email })

  async verifyAltEmail(email: string, verificationCode: string): Promise<LinkReply | null> {
    const { accountBackend, customer, storage } = this.use
    const reply = await accountBackend.post<LinkReply>('/customer/verifyAltEmail', {
      email,
      verificationCode,
    })
    if (reply?.success && reply.tesselRealId && customer.load()) {
      this.link(reply.tesselRealId)
      // So that the next start shows the link, even without a network.
      const stored = `cache-${accountBackend.address('/customer/retrieve')}`
      await storage.setCustomData(stored, JSON.stringify(customer.load()))
    }
    return reply
  }

  async checkAndLinkOrla(): Promise<LinkReply | null> {
    const reply = await this.use.accountBackend.cached<LinkReply>('/tessel/checkAndLinkOrla')
    if (reply?.success) this.link(reply.tesselRealId ?? '')
    return reply
  }

  private link(tesselRealId: string): void {
    this.change({ tesselRealId, rawTesselRealId: tesselRealId })
  }

  private change(fields: Partial<Customer>): void {
    Object.assign(this.use.customer.load() ?? {}, fields)
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly campusCard: CampusCardService
  }
}
