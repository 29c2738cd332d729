import type { RouteName } from '../../foundation/navigation/routes'
import { wallets, type WalletRoute } from '../wallet/features'
import type { CardProvider } from './savedCardsService'

interface CardFeatures {
  /** Names it in the log. */
  page: string
  /** It opens for a card that isn't known, too, and shows nothing of it. */
  opensEmpty?: boolean
  /** A deletion is asked about first. */
  asks?: boolean
  /** It doesn't tell whose card it is. */
  isPlain?: boolean
}

/** What differs between the pages of saved cards, by their screens. */
const features = {
  'app.payment-show': { page: 'Payment - Stripe Show' },
  'app.payment-judopay-show': { page: 'Payment - Judopay Show', opensEmpty: true },
  'app.payment-freedompay-show': { page: 'Payment -Freedompay Show', opensEmpty: true, asks: true },
  'app.payment-nets-show': { page: 'Payment - Nets Show' },
  'app.payment-worldlineswiss-show': { page: 'Payment - Worldlineswisss Show' },
  'app.payment-adyen-show': { page: 'Payment - Adyen Show', isPlain: true },
} as const satisfies Partial<Record<RouteName, CardFeatures>>

export type CardRoute = keyof typeof features

export interface CardPage extends CardFeatures {
  cards: CardProvider
  /** To which it leads back. */
  wallet: WalletRoute
}

const walletRoutes = Object.keys(wallets) as WalletRoute[]

export function cardPageOf(route: CardRoute): CardPage {
  const wallet = walletRoutes.find((one) => {
    const { [one]: known } = wallets
    return 'cardPage' in known && known.cardPage === route
  })!
  const { cards } = wallets[wallet] as { cards: CardProvider }
  return { ...features[route], cards, wallet }
}
