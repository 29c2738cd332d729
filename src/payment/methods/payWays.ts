import { logoApple, logoGoogle, logoPaypal } from 'ionicons/icons'
import type { TextKey } from '../../foundation/texts/keys'
import { providers } from '../providers'

/** Words and looks of the pay button for a way to pay. */
export interface PayWay {
  /** Name in the log, which knows no cards. */
  name: string
  text: TextKey
  /** Words of a screen reader after "Pay with", where the button alone says less. */
  spoken?: string
  sign?: string
  /** True: the owner of the brand wants the button black. */
  isBlack?: boolean
}

/** Buttons of providers whose own page asks how people pay. */
const buttons = Object.values(providers).flatMap(({ button }) => (button ? [[button.name, button]] : []))

const ways: Readonly<Record<string, PayWay>> = {
  applePay: { name: 'apple', text: 'ORDER_WITH_APPLE_PAY', sign: logoApple, isBlack: true },
  paypal: { name: 'paypal', text: 'PAY_WITH_PAYPAL', sign: logoPaypal },
  swish: { name: 'swish', text: 'PAY_WITH_SWISH', spoken: 'Swish' },
  googlePay: { name: 'google', text: 'PAY_WITH_GOOGLE_PAY', sign: logoGoogle, isBlack: true },
  ...Object.fromEntries(buttons),
}

const card: PayWay = { name: 'card', text: 'PAY_WITH_CARD' }

/** The button of a method. All ids but the known ones are saved cards. */
export const payWayOf = (method: string): PayWay => (Object.hasOwn(ways, method) && ways[method]) || card
