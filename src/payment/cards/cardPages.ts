import type { RouteName } from '../../foundation/navigation/routes'
import type { WalletRoute } from '../wallet/features'
import type { CardProvider } from './savedCardsService'

export interface CardPage {
  cards: CardProvider
  /** To which it leads back. */
  wallet: WalletRoute
  /** Names it in the log. */
  page: string
  /** It opens for a card that isn't known, too, and shows nothing of it. */
  opensEmpty?: boolean
  /** A deletion is asked about first. */
  asks?: boolean
  /** It doesn't tell whose card it is. */
  isPlain?: boolean
}

/** The pages of saved cards by their screens. */
export const cardPages = {
  'app.payment-show': { cards: 'STRIPE', wallet: 'app.payment', page: 'Payment - Stripe Show' },
  'app.payment-judopay-show': {
    cards: 'JUDOPAY',
    wallet: 'app.payment-judopay',
    page: 'Payment - Judopay Show',
    opensEmpty: true,
  },
  'app.payment-freedompay-show': {
    cards: 'FREEDOMPAY',
    wallet: 'app.payment-freedompay',
    page: 'Payment -Freedompay Show',
    opensEmpty: true,
    asks: true,
  },
  'app.payment-nets-show': { cards: 'NETS', wallet: 'app.payment-nets', page: 'Payment - Nets Show' },
  'app.payment-worldlineswiss-show': {
    cards: 'WORLDLINESWISS',
    wallet: 'app.payment-worldlineswiss',
    page: 'Payment - Worldlineswisss Show',
  },
  'app.payment-adyen-show': {
    cards: 'ADYEN',
    wallet: 'app.payment-adyen',
    page: 'Payment - Adyen Show',
    isPlain: true,
  },
} as const satisfies Partial<Record<RouteName, CardPage>>

export type CardRoute = keyof typeof cardPages
