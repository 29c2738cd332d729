import type { TypedCard } from './PlayedCards'

/** Security codes that decide what becomes of a card in the frames of the card host. */
export const codesToTry = {
  paid: '100',
  asked: '200',
  refused: '300',
  usedUp: '400',
  empty: '500',
} as const

/** The meaning of a key, which stands for a card that somebody has typed. */
interface Key {
  card: TypedCard
  /** True: the customer has told the bank that it was them. */
  hasAgreed: boolean
}

/** The purpose of a frame, in the provider's words. */
export interface FrameRequest {
  PaymentType?: string
  OrderDetails?: { TransactionTotal?: number | string; CurrencyCode?: string }
}

const currencies: Record<string, string> = { GBP: '826', USD: '840', EUR: '978' }

/** Plays the provider that keeps the cards of some sites, and asks for them in frames on a host of its own. */
export class CardHost {
  private readonly keys = new Map<string, Key>()
  /** Balances by the numbers of the cards. */
  private readonly giftCards = new Map<string, number>()

  /** Makes the content of a frame. `pages`: address of the provider's pages. */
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

  /** Opens a card by its key, which counts once. */
  take(key = ''): { card: TypedCard } | { requiresAction: true } | { message: string } {
    const { card, hasAgreed } = this.keys.get(key) ?? {}
    this.keys.delete(key)
    if (!card) return { message: 'This payment is over' }
    if (card.code === codesToTry.empty) return { message: 'Your card has insufficient funds' }
    return card.code === codesToTry.asked && !hasAgreed ? { requiresAction: true } : { card }
  }

  balanceOf = (number: string): number => this.giftCards.get(number) ?? 2000

  /** Pays by a gift card. False: there is less on it. */
  payByGiftCard(number: string, amount: number): boolean {
    const left = this.balanceOf(number) - amount
    if (left >= 0) this.giftCards.set(number, left)
    return left >= 0
  }
}
