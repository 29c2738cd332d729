import { watch } from 'vue'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { fetchLate, openLate } from '../../foundation/screens/fetchLate'
import type { Services } from '../../foundation/services'
import type { PaymentProvider } from '../../foundation/settings/payment'
import { isCreditOnly } from '../../ordering/tenders/bill'
import { goToNewCard } from '../cards/goToNewCard'
import { cardProviderOf } from '../cards/SavedCardsService'
import { campusCardName, linkableIssuers } from '../campusCard/issuers'
import { pay } from '../orders/pay'
import type { Payer } from '../orders/Payer'
import { providers } from '../providers'
import { markedDefault } from '../wallet/walletMethods'
import {
  cardMethod,
  NEW_CARD,
  otherMethod,
  paysAtOnce,
  sortMethods,
  type PaymentMethod,
} from './paymentMethods'

const ADD_CARD = 'add card'
const ADD_CAMPUS_CARD = 'add campus card'

/** The choice of how people pay what nothing else pays. It stays with the basket. */
export class MethodsCtrl {
  constructor(
    private readonly use: Services,
    private readonly payer: Payer,
    /** Ends with the window that shows the methods, where it isn't the screen itself. */
    life = payer.life,
  ) {
    const { screen, store } = payer
    void use.phoneWallet.check(store)
    if (this.provider === 'ADYEN') this.askKit(life)
    else if (this.isChosenHere) {
      const known = use.savedCards.know(cardProviderOf(this.provider))
      known.then(() => this.forgetAdding()).catch(() => {})
    }
    // A card that was linked here may pay at once.
    life.onEnd(
      watch(
        () => use.customer.load()?.tesselRealId,
        (card) => card && void screen.tenders.open(),
      ),
    )
  }

  get isOpen(): boolean {
    const { bill, store } = this.payer
    return bill.left > 0 && !isCreditOnly(store) && !this.areMissing
  }

  /** True when the app can't take the money that is due now. */
  get areMissing(): boolean {
    return !this.use.paymentProvider.canCharge && !this.payer.isPaidLater
  }

  /** False where the provider itself asks how people pay. */
  get isChosenHere(): boolean {
    return !providers[this.provider].button
  }

  /** Methods in the provider's order: the first card pays where nobody has ever chosen. */
  get all(): PaymentMethod[] {
    const isExpress = this.payer.kind === 'express checkout'
    return isExpress ? this.offered.filter((method) => paysAtOnce(this.provider, method)) : this.offered
  }

  private get offered(): PaymentMethod[] {
    const { adyenMethods, phoneWallet, savedCards, texts } = this.use
    const { alsoTopsUpBy, button } = providers[this.provider]
    if (button) return [{ id: button.name, name: button.name, mark: button.name, isCard: false }]
    const ready = this.payer.isOffline ? null : phoneWallet.state.ready
    const { others } = adyenMethods.state
    const cards = savedCards.state[cardProviderOf(this.provider)].map((card) => cardMethod(texts, card))
    return [
      ...cards,
      ...(ready ? [otherMethod(texts, ready)] : []),
      ...(alsoTopsUpBy === 'swish' ? [otherMethod(texts, 'swish')] : []),
      ...(this.provider === 'ADYEN' ? others.map((id) => otherMethod(texts, id)) : []),
    ]
  }

  /**
   * The card that was just added, or the method chosen for this order, else the usual one. People are asked again when
   * the chosen one has gone: another card would pay unnoticed.
   */
  get chosen(): PaymentMethod | undefined {
    const { added, all, use } = this
    // Several new ones weren't added just now: the list has only come.
    if (added.length === 1) return added[0]
    const wished = this.isChosenHere && use.cart.state.wishes.method
    const stored = use.defaultPayment.getDefaultPaymentStored()
    const id = wished || markedDefault(stored, this.usual, { marksAnyDefault: true })
    return all.find((method) => method.id === id)
  }

  /** What may pay although nobody has chosen it. */
  get usual(): PaymentMethod[] {
    return this.all.filter(({ id }) => id !== 'swish')
  }

  /** Cards that have come since somebody went to add one. */
  private get added(): PaymentMethod[] {
    const { methodsBefore } = this.use.cart.state.wishes
    return this.all.filter(({ id, isCard }) => isCard && methodsBefore?.includes(id) === false)
  }

  async choose(): Promise<void> {
    const { payer, use } = this
    const props = {
      title: use.texts.t('SELECT_PAYMENT_METHOD'),
      methods: sortMethods(this.all),
      chosen: this.chosen?.id,
      additions: this.additions,
    }
    const chosen = await openLate(use, payer.life, () => import('./MethodSheet.vue'), props)
    if (chosen === ADD_CARD) this.addCard()
    else if (chosen === ADD_CAMPUS_CARD) await this.addCampusCard()
    else if (chosen) {
      use.cart.wish({ method: chosen, methodsBefore: null })
      // Some ways to pay make an order dearer.
      if (this.provider !== 'ADYEN') payer.reprice()
    }
  }

  addCard(): void {
    // Adyen's kit takes the card, and the money at once.
    if (this.provider === 'ADYEN') {
      void pay(this.use, this.payer, NEW_CARD)
      return
    }
    this.use.cart.wish({ methodsBefore: this.all.map(({ id }) => id) })
    goToNewCard(this.use, this.provider)
  }

  /** Forgets that somebody went to add a card, when they come back without one: a later card is for something else. */
  private forgetAdding(): void {
    const { cart } = this.use
    if (cart.state.wishes.methodsBefore && !this.added.length) cart.wish({ methodsBefore: null })
  }

  /** Asks Adyen's kit what can pay here, with each new sum until it has answered. */
  private askKit(life: Lifetime): void {
    const { payer, use } = this
    let listed = Promise.resolve(false)
    const ask = () => {
      listed = listed.then((isListed) => isListed || use.adyenMethods.list(payer.store, payer.kind))
    }
    life.onEnd(watch(() => payer.bill, ask, { immediate: true }))
  }

  private async addCampusCard(): Promise<void> {
    const { payer, use } = this
    const module = await fetchLate(use, () => import('../campusCard/CampusCardLink'))
    if (module) await new module.CampusCardLink(use, payer.life, { names: 'external' }).add()
  }

  private get provider(): PaymentProvider {
    return this.use.paymentProvider.provider
  }

  private get additions() {
    const { customer, texts } = this.use
    if (this.payer.isOffline) return []
    const issuers = linkableIssuers(this.use)
    const card = { id: ADD_CARD, name: texts.t('ADD_BANK_CARD') }
    if (!issuers.length || customer.load()?.tesselRealId) return [card]
    const name =
      issuers.length === 1 ? `${texts.t('ADD')} ${campusCardName(this.use)}` : texts.t('ADD_TESSEL_ACCOUNT')
    return [{ id: ADD_CAMPUS_CARD, name }, card]
  }
}
