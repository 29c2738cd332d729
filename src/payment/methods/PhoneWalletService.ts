/*
 * Keeps one shared answer to whether the phone's wallet can pay, which MethodsCtrl reads when it
 * lists the ways to pay. A check first works out the wallet and the way for the current provider,
 * then asks the plugin that fits. The asking methods only return an answer; check alone writes it
 * into the state, and turns their rejections into an answer too.
 */
import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import {
  FREEDOMPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
  FREEDOMPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
  JUDOPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
  JUDOPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
} from '../../foundation/settings/phoneWallets'
import { APPLE_PAY_READY, APPLE_PAY_WITHOUT_CARD } from '../../platform/abilities/payments'
import type { ApplePay } from '../../platform/platform'
import { publishableKeyOf, type PaidAt } from '../cards/cardLibrary'
import { phoneWalletWay, type PhoneWallet } from './phoneWalletWays'

/**
 * Holds both fields, so that assigning it wipes all that an earlier check has left.
 */
const nothing = { ready: null, isSetUp: false }

/** Apple Pay or Google Pay, whichever the phone has. `payInPhoneSheet` pays with it. */
export class PhoneWalletService {
  /** `ready`: the wallet that can pay. Null with `isSetUp`: only a card is missing. */
  readonly state = shallowReactive<{ ready: PhoneWallet | null; isSetUp: boolean }>({ ...nothing })

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => Object.assign(this.state, nothing))
  }

  /**
   * Asks the phone anew: people may have added a card to it meanwhile. Never rejects. `asksForPages`: a page on which the
   * phone couldn't pay isn't offered either.
   */
  async check(at: PaidAt, asksForPages = false): Promise<void> {
    const { build, paymentProvider, platform } = this.use
    const { provider } = paymentProvider
    const { wallet, way } = phoneWalletWay(provider, platform.name, build.settings.features) ?? {}
    const { applePay } = platform.walletSheets
    // The first branch that fits wins, so the order matters. A page counts as ready without asking
    // the phone, unless it is JUDOPAY's, asksForPages is set and there is an Apple Pay plugin.
    // That case must stand before the general one for pages.
    if (!wallet || !way) Object.assign(this.state, nothing)
    else if (way === 'page' && provider === 'JUDOPAY' && asksForPages && applePay)
      Object.assign(this.state, await askApplePay(applePay))
    else if (way === 'page') Object.assign(this.state, { ready: wallet, isSetUp: true })
    else if (provider === 'JUDOPAY') Object.assign(this.state, await this.askJudopay().catch(() => nothing))
    else if (provider === 'FREEDOMPAY')
      Object.assign(this.state, await this.askFreedompay(wallet).catch(isOnlyCardMissing))
    else Object.assign(this.state, await this.ask(wallet, at).catch(() => nothing))
  }

  private async askJudopay(): Promise<PhoneWalletService['state']> {
    const { judopay } = this.use.platform.walletSheets
    // Without the plugin this is undefined and counts as a no. A no gives isSetUp false as well,
    // so a missing card isn't told apart here.
    const isReady = await judopay?.canMakePayments(
      JUDOPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
      JUDOPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
    )
    return isReady ? { ready: 'applePay', isSetUp: true } : nothing
  }

  private async askFreedompay(wallet: PhoneWallet): Promise<PhoneWalletService['state']> {
    const { freedompayApple, freedompayGoogle } = this.use.platform.walletSheets
    if (!freedompayApple && !freedompayGoogle) return nothing
    // The answers of both plugins go unread: only a rejection keeps the wallet from being ready.
    // It leaves this method at once, and isOnlyCardMissing reads its words.
    await freedompayApple?.canMakePayments(
      FREEDOMPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
      FREEDOMPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
    )
    await freedompayGoogle?.canMakePayments()
    return { ready: wallet, isSetUp: true }
  }

  private async ask(wallet: PhoneWallet, at: PaidAt): Promise<PhoneWalletService['state']> {
    const { applePay, googlePay } = this.use.platform.walletSheets
    const key = publishableKeyOf(await this.use.partner.whenLoaded(), at)
    if (googlePay) {
      // The key goes in before the question. A no from Google Pay still leaves isSetUp true, which
      // stands for a missing card.
      await googlePay.setKey(key)
      return { ready: (await googlePay.isReadyToPay()) ? wallet : null, isSetUp: true }
    }
    if (!applePay) return nothing
    const answer = await askApplePay(applePay)
    // Apple's sheet gets its key only once it can pay. If setting it fails, check catches that and
    // the wallet isn't offered.
    if (answer.ready) await applePay.setPublishableKey(key)
    return answer
  }
}

async function askApplePay(applePay: ApplePay): Promise<PhoneWalletService['state']> {
  // A refusal is caught and compared like an ordinary answer, so the words for a missing card
  // count whether the plugin resolves or rejects with them. Other words mean that there is no
  // wallet.
  const message = await applePay.canMakePayments().catch((refusal: unknown) => wordsOf(refusal))
  if (message === APPLE_PAY_WITHOUT_CARD) return { ready: null, isSetUp: true }
  return message === APPLE_PAY_READY ? { ready: 'applePay', isSetUp: true } : nothing
}

/** The words of a refusal. Phones give a text, or an error around it. */
const wordsOf = (refusal: unknown) => (refusal instanceof Error ? refusal.message : refusal)

const isOnlyCardMissing = (refusal: unknown): PhoneWalletService['state'] => ({
  ready: null,
  isSetUp: wordsOf(refusal) === APPLE_PAY_WITHOUT_CARD,
})
