import type { JudopayPaymentRequest } from '../../src/payment/judopay/JudopayService'
import type { ReceivedCard } from '../../src/payment/cards/savedCard'
import type { Account } from './accounts'
import type { PlayedCards, TypedCard } from './PlayedCards'
import type { Statement } from './Statement'

/** Security codes that decide what becomes of a card. */
export const codesToTry = { pays: '100', 'bank asks': '200', refused: '300' } as const

export interface VaultCard extends Omit<TypedCard, 'postcode'> {
  reference: string
}

interface Payment extends Pick<JudopayPaymentRequest, 'amount' | 'currency'> {
  account: Account
}

/** Plays Judopay: it keeps cards, and takes money by Apple Pay. */
export class Judopay {
  /** Payments that may begin, by their references. */
  private readonly payments = new Map<string, Payment>()
  /** Cards that a bank has agreed to, by the receipts. */
  private readonly checked = new Map<string, ReceivedCard>()

  constructor(
    private readonly cardProvider: PlayedCards,
    private readonly statement: Statement,
  ) {}

  begin(account: Account, { amount, currency }: Pick<Payment, 'amount' | 'currency'>) {
    const reference = crypto.randomUUID()
    this.payments.set(reference, { account, amount, currency })
    return {
      success: true,
      reference,
      yourConsumerReference: `customer-${account.customer.id}`,
      yourPaymentReference: crypto.randomUUID(),
    }
  }

  /** Asks the bank of a new card. */
  check({ reference, ...typed }: VaultCard) {
    const taken = this.cardProvider.take({ ...typed, postcode: '' })
    if ('error' in taken) return taken
    if (!this.payments.delete(reference) || typed.code === codesToTry.refused) return { result: 'Declined' }
    const { brand, exp_month, exp_year = 0, last4 } = this.cardProvider.find(taken.id)!
    const endDate = `${String(exp_month).padStart(2, '0')}${exp_year % 100}`
    const receiptId = crypto.randomUUID()
    this.checked.set(receiptId, { id: receiptId, brand, last4, endDate })
    return { result: 'Success', receiptId, asks: typed.code === codesToTry['bank asks'] }
  }

  /** Keeps a card that was checked, once. */
  save(account: Account, receiptId: string): boolean {
    const card = this.checked.get(receiptId)
    if (!card) return false
    this.checked.delete(receiptId)
    account.cards.judopay = [...(account.cards.judopay ?? []), card]
    return true
  }

  /** Takes a payment, once. */
  pay(reference: string, isAgreed: boolean): { result: string; receiptId?: string } {
    const payment = this.payments.get(reference)
    if (!payment || !isAgreed) return { result: 'Declined' }
    this.payments.delete(reference)
    const { account, amount, currency } = payment
    const id = crypto.randomUUID()
    const sum = { amount: Math.round(amount * 100), currency: currency.toLowerCase() }
    this.statement.add(account, { id, by: 'Apple Pay', what: 'Judopay', ...sum })
    return { result: 'Success', receiptId: id }
  }
}
