import type { CreditPurchaseReply } from '../../src/customer/CreditService'
import type { NestedCard } from '../../src/payment/cards/savedCard'
import type { Account } from './accounts'
import type { Statement } from './Statement'

/** The card that somebody types into the provider's field. */
export interface TypedCard {
  number: string
  /** Expiry such as `04 / 31`. */
  expiry: string
  code: string
  postcode: string
}

/** Cards by their last digits. `refused` can't be saved, `empty` can't pay, and of `asked` the bank always has a question. */
export const cardsToTry = {
  refused: '0002',
  asked: '0003',
  empty: '0004',
} as const

const brands: [begin: RegExp, brand: string][] = [
  [/^3[47]/, 'amex'],
  [/^3[068]/, 'diners'],
  [/^35/, 'jcb'],
  [/^4/, 'visa'],
  [/^(5|2)/, 'mastercard'],
  [/^6/, 'discover'],
]

export interface CardPayment {
  /** Id of a saved card, or the token of a phone's wallet. */
  token: string
  /** Amount in the lowest unit. */
  amount: number
  currency: string
  /** Name of what is bought. */
  what: string
}

interface Asked {
  id: string
  pay: () => void
}

/** A saved card with its brand and last digits. */
export function savedCard({ cards }: Account, token: string) {
  const saved = Object.values(cards)
    .flat()
    .find(({ id }) => String(id) === token)
  return saved && ('card' in saved ? saved.card : saved)
}

/** Plays the card provider: it alone knows whole cards, and asks the banks. */
export class PlayedCards {
  private readonly cards = new Map<string, NestedCard['card']>()
  /** The payments that a bank wants to ask the customer about, by their secrets. */
  private readonly payments = new Map<string, Asked>()

  constructor(private readonly statement: Statement) {}

  createSetupIntent = (): string => `seti_${crypto.randomUUID()}`

  /** Takes a card. The result is the id under which it is known from now on, or what is wrong with it. */
  take({ code, expiry, number, postcode }: TypedCard): { id: string } | { error: string } {
    const digits = number.replace(/\D/g, '')
    const [, month, year] = /^(\d\d?)\D*(\d\d)$/.exec(expiry.trim()) ?? []
    if (digits.length < 14) return { error: 'Your card number is incomplete.' }
    if (!month || Number(month) < 1 || Number(month) > 12)
      return { error: 'Your card’s expiry date is incomplete.' }
    if (new Date(2000 + Number(year), Number(month)) <= new Date())
      return { error: 'Your card’s expiry date is in the past.' }
    if (!/^\d{3,4}$/.test(code.trim())) return { error: 'Your card’s security code is incomplete.' }
    if (digits.endsWith(cardsToTry.refused)) return { error: 'Your card was declined.' }
    const id = `pm_${crypto.randomUUID()}`
    this.cards.set(id, {
      brand: brands.find(([begin]) => begin.test(digits))?.[1] ?? 'unknown',
      last4: digits.slice(-4),
      exp_month: Number(month),
      exp_year: 2000 + Number(year),
      address_zip: postcode.trim(),
    })
    return { id }
  }

  /** The part of a card that the backend may see. */
  find = (id: string): NestedCard['card'] | undefined => this.cards.get(id)

  /**
   * Takes money from a saved card or a phone's wallet, unless the bank refuses or has a question first. `done` hears of
   * it. If it gives false, nothing is taken: the purchase can't be had any more.
   */
  charge(
    account: Account,
    { token, ...payment }: CardPayment,
    done: (id: string) => unknown = () => true,
  ): CreditPurchaseReply {
    const { brand, last4 } = savedCard(account, token) ?? {}
    const id = `pi_${crypto.randomUUID()}`
    // A page outside the app may have taken the money already.
    const isTaken = this.statement.payments.some((known) => token === `apple:${known.id}`)
    const pay = () => {
      const by = brand ? `${brand} ${last4}` : /^(tok_|google)/.test(token) ? 'Google Pay' : 'Apple Pay'
      if (done(id) !== false && !isTaken) this.statement.add(account, { id, by, ...payment })
    }
    // The phone's sheet gives a token, and the bank refuses it afterwards.
    if (/refused_/.test(token)) return { successful: false, message: 'Your bank has refused the payment' }
    if (!brand && /^pm_(?!apple)/.test(token))
      return { successful: false, message: 'This card is no longer saved' }
    if (last4 === cardsToTry.empty) return { successful: false, message: 'Your card has insufficient funds.' }
    if (last4 === cardsToTry.asked) {
      const secret = `${id}_secret`
      this.payments.set(secret, { id, pay })
      return { successful: false, requires_action: true, payment_intent_client_secret: secret }
    }
    pay()
    return { successful: true }
  }

  /** Confirms a payment once the customer has told the bank that it was them. */
  confirm(secret: string): { id: string } | { error: string } {
    const payment = this.payments.get(secret)
    this.payments.delete(secret)
    payment?.pay()
    return payment ? { id: payment.id } : { error: 'This payment is over.' }
  }
}
