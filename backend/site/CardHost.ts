import type { TypedCard } from './PlayedCards'

/** What becomes of a card in the frames of the card host, by its security code. */
export const codesToTry = {
  paid: '100',
  asked: '200',
  refused: '300',
  usedUp: '400',
  empty: '500',
} as const

/** What stands for a card that somebody has typed. */
interface Key {
  card: TypedCard
  /** The customer has told the bank that it was them. */
  hasAgreed: boolean
}

/** What one frame is for, in the provider's words. */
export interface FrameRequest {
  PaymentType?: string
  OrderDetails?: { TransactionTotal?: number | string; CurrencyCode?: string }
}

const currencies: Record<string, string> = { GBP: '826', USD: '840', EUR: '978' }

/** Plays the provider that keeps the cards of some sites, and asks for them in frames on a host of its own. */
export class CardHost {
  private readonly keys = new Map<string, Key>()
  /** What is left on them, by their numbers. */
  private readonly giftCards = new Map<string, number>()

  /** `pages`: where its own are. */
  open({ OrderDetails = {}, PaymentType = '' }: FrameRequest, pages: string) {
    const { CurrencyCode = '', TransactionTotal = 0 } = OrderDetails
    const frame = `frame?of=${encodeURIComponent(PaymentType)}`
    return {
      success: true,
      sessionKey: crypto.randomUUID(),
      iframeContent: `<div><iframe title="Card" src="${pages}/freedompay/${frame}"></iframe><script src="${pages}/freedompay/library.js"></script></div>`,
      amount: String(Math.round(Number(TransactionTotal) * 100)),
      isoCurrencyCode: currencies[CurrencyCode] ?? '826',
      orderNumber: String(Date.now()),
    }
  }

  issueKeys(card: TypedCard, hasAgreed: boolean): string[] {
    return [1, 2].map(() => {
      const key = crypto.randomUUID()
      this.keys.set(key, { card, hasAgreed })
      return key
    })
  }

  /** Each key opens its card once. */
  take(key = ''): { card: TypedCard } | { requiresAction: true } | { message: string } {
    const { card, hasAgreed } = this.keys.get(key) ?? {}
    this.keys.delete(key)
    if (!card) return { message: 'This payment is over' }
    if (card.code === codesToTry.empty) return { message: 'Your card has insufficient funds' }
    return card.code === codesToTry.asked && !hasAgreed ? { requiresAction: true } : { card }
  }

  balanceOf = (number: string): number => this.giftCards.get(number) ?? 2000

  /** False: there is less on it. */
  payByGiftCard(number: string, amount: number): boolean {
    const left = this.balanceOf(number) - amount
    if (left >= 0) this.giftCards.set(number, left)
    return left >= 0
  }
}
