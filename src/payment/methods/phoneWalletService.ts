import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import { paymentProviders } from '../../foundation/settings/payment'
import {
  FREEDOMPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
  FREEDOMPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
  JUDOPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
  JUDOPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
  STRIPE_APPLEPAY_MERCHANT_IDENTIFIER,
} from '../../foundation/settings/wallets'
import { APPLE_PAY_READY, APPLE_PAY_WITHOUT_CARD } from '../../platform/abilities/payments'
import { publishableKeyOf, type PaidAt } from '../cards/cardLibrary'
import type { Charged } from '../payingHost'
import { currencyOf, isOrder, type Purchase } from '../purchase/purchase'
import { phoneWalletWay, type PhoneWallet } from './phoneWalletWays'

type Uses = Pick<
  Services,
  | 'actions'
  | 'build'
  | 'currency'
  | 'edition'
  | 'events'
  | 'notices'
  | 'partner'
  | 'paymentProvider'
  | 'platform'
  | 'texts'
>

const nothing = { ready: null, isSetUp: false }

/** Apple Pay or Google Pay, whichever the phone has. */
export class PhoneWalletService {
  /** `ready`: it can pay. Without it, `isSetUp` tells that only a card is missing. */
  readonly state = shallowReactive<{ ready: PhoneWallet | null; isSetUp: boolean }>({ ...nothing })

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => Object.assign(this.state, nothing))
  }

  /** Asks the phone anew: people may have added a card to it meanwhile. Never rejects. */
  async check(at: PaidAt): Promise<void> {
    const { build, paymentProvider, platform } = this.use
    const provider = paymentProviders[paymentProvider.state.selectedPaymentProvider]
    const { wallet, way } = phoneWalletWay(provider, platform.name, build.settings.features) ?? {}
    if (!wallet || !way) Object.assign(this.state, nothing)
    else if (way === 'page') Object.assign(this.state, { ready: wallet, isSetUp: true })
    else if (provider === 'JUDOPAY') Object.assign(this.state, await this.askJudopay().catch(() => nothing))
    else if (provider === 'FREEDOMPAY')
      Object.assign(this.state, await this.askFreedompay(wallet).catch(isOnlyCardMissing))
    else Object.assign(this.state, await this.ask(wallet, at).catch(() => nothing))
  }

  /** Opens the phone's sheet, or that of another provider. Null: it was closed, or has failed, and people know. */
  async pay(what: Purchase, open = () => this.open(what)): Promise<Charged | null> {
    const charged = await open().catch(() => null)
    if (!charged) this.tellFailed(what.buys)
    return charged
  }

  private async open(what: Purchase): Promise<Charged | null> {
    const { currency, platform, texts } = this.use
    const { applePay, googlePay } = platform.wallet
    const { amount, buys } = what
    const code = currencyOf(what)
    const units = currency.unitsOf(amount, code)
    const currencyCode = code.toUpperCase()
    if (applePay) {
      const name = texts.t(isOrder(buys) ? 'TOTAL' : 'CREDIT')
      const items = [name, this.merchant].map((label) => ({ label, amount: units }))
      const { paymentMethod } = await applePay.makePaymentRequest({
        items,
        merchantIdentifier: STRIPE_APPLEPAY_MERCHANT_IDENTIFIER,
        currencyCode,
        countryCode: 'GB',
        billingAddressRequirement: 'none',
        shippingAddressRequirement: 'none',
        shippingType: 'store',
      })
      // Without an answer, they may have paid: the sheet mustn't invite them to do so again.
      const finish = (isPaid: boolean | null) =>
        void applePay.completeLastTransaction(isPaid === false ? 'failure' : 'success').catch(() => {})
      return { method: 'applePay', token: paymentMethod, finish }
    }
    const places = currency.getDecimalPlaces()[code] ?? 2
    const token = await googlePay?.requestPayment(units.toFixed(places), currencyCode)
    return token?.startsWith('tok_') ? { method: 'googlePay', token } : null
  }

  private tellFailed(buys: Purchase['buys']): void {
    const { actions, notices, texts } = this.use
    const attempt = isOrder(buys)
      ? `Purchase Attempt type ${buys.host.orderType} error`
      : 'Buy credit attempt failure'
    actions.record(attempt, { error: 'no payment' }, true)
    if (isOrder(buys) && buys.host.word === 'scan') return
    void notices.alert(texts.t('PAYMENT_AUTHENTICATION_FAILED'), texts.t('ERROR'))
  }

  /** To whom people pay, as the phone's sheet names them. */
  get merchant(): string {
    const { partnerName, splashScreenPartnerName } = this.use.edition.state
    return `${partnerName} (VIA ${splashScreenPartnerName})`
  }

  private async askJudopay(): Promise<PhoneWalletService['state']> {
    const { judopay } = this.use.platform.wallet
    const isReady = await judopay?.canMakePayments(
      JUDOPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
      JUDOPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
    )
    return isReady ? { ready: 'applePay', isSetUp: true } : nothing
  }

  private async askFreedompay(wallet: PhoneWallet): Promise<PhoneWalletService['state']> {
    const { freedompayApple, freedompayGoogle } = this.use.platform.wallet
    if (!freedompayApple && !freedompayGoogle) return nothing
    await freedompayApple?.canMakePayments(
      FREEDOMPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
      FREEDOMPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
    )
    await freedompayGoogle?.canMakePayments()
    return { ready: wallet, isSetUp: true }
  }

  private async ask(wallet: PhoneWallet, at: PaidAt): Promise<PhoneWalletService['state']> {
    const { applePay, googlePay } = this.use.platform.wallet
    const key = publishableKeyOf(await this.use.partner.whenLoaded(), at)
    if (googlePay) {
      await googlePay.setKey(key)
      return { ready: (await googlePay.isReadyToPay()) ? wallet : null, isSetUp: true }
    }
    if (!applePay) return nothing
    const message = await applePay.canMakePayments().catch((refusal: unknown) => wordsOf(refusal))
    if (message === APPLE_PAY_WITHOUT_CARD) return { ready: null, isSetUp: true }
    if (message !== APPLE_PAY_READY) return nothing
    await applePay.setPublishableKey(key)
    return { ready: wallet, isSetUp: true }
  }
}

/** Phones refuse with a text, or with an error around it. */
const wordsOf = (refusal: unknown) => (refusal instanceof Error ? refusal.message : refusal)

const isOnlyCardMissing = (refusal: unknown): PhoneWalletService['state'] => ({
  ready: null,
  isSetUp: wordsOf(refusal) === APPLE_PAY_WITHOUT_CARD,
})

declare module '../../foundation/services' {
  interface Services {
    readonly phoneWallet: PhoneWalletService
  }
}
