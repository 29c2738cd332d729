/*
 * Stands between the choice of an issuer and the proof of the account. `CardAddress` gets both
 * ways out as callbacks: going on opens `app.payment-link-tessel`, and leaving does the same as
 * the screen's own way back.
 */
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { CardAddress } from './proof/CardAddress'

/** Asks under which e-mail address the issuer knows the card. */
export class PaymentLinkTesselCheckCtrl {
  readonly address: CardAddress

  constructor(
    private readonly use: Services,
    screen: Screen<'app.payment-link-tessel-check'>,
  ) {
    const { actions, navigation } = use
    actions.record('access page', { page: 'Payment - Link Tessel Check' })
    screen.onBack(() => this.back())
    this.address = new CardAddress(use, screen.life, {
      goOn: () => void navigation.go('app.payment-link-tessel'),
      leave: () => this.back(),
    })
  }

  back(): void {
    this.use.navigation.backOrHome()
  }
}
