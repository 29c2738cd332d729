import { logoApple, logoGoogle, logoPaypal } from 'ionicons/icons'
import type { TextKey } from '../../foundation/texts/keys'
import { providers } from '../providers'

/** How the pay button names a way to pay. */
export interface PayWay {
  /** In the log, which knows no cards. */
  name: string
  text: TextKey
  /** What a screen reader says after "Pay with", where the button alone says less. */
  spoken?: string
  sign?: string
  /** Its owner wants it black. */
  isBlack?: boolean
}

/** Of providers whose own page asks how people pay. */
const buttons = Object.values(providers).flatMap(({ button }) => (button ? [[button.name, button]] : []))

const ways: Readonly<Record<string, PayWay>> = {
  applePay: { name: 'apple', text: 'ORDER_WITH_APPLE_PAY', sign: logoApple, isBlack: true },
  paypal: { name: 'paypal', text: 'PAY_WITH_PAYPAL', sign: logoPaypal },
  swish: { name: 'swish', text: 'PAY_WITH_SWISH', spoken: 'Swish' },
  googlePay: { name: 'google', text: 'PAY_WITH_GOOGLE_PAY', sign: logoGoogle, isBlack: true },
  ...Object.fromEntries(buttons),
}

const card: PayWay = { name: 'card', text: 'PAY_WITH_CARD' }

/** By its id. Whatever else pays is a saved card. */
export const payWayOf = (method: string): PayWay => (Object.hasOwn(ways, method) && ways[method]) || card
