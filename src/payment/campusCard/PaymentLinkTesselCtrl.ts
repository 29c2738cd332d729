import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { proveAccount, type AccountProof } from './proof/AccountProof'

/** Proves the account at the issuer that was chosen before. */
export class PaymentLinkTesselCtrl {
  /** The proof that is asked for; null after a reload, when nobody knows any more which issuer was chosen. */
  readonly proof: AccountProof | null

  constructor(
    private readonly use: Services,
    screen: Screen<'app.payment-link-tessel'>,
  ) {
    const { actions, tesselAccounts } = use
    actions.record('access page', { page: 'Payment - Link Tessel' })
    screen.onBack(() => this.back())
    const { selectedIssuer } = tesselAccounts.state
    this.proof = selectedIssuer && proveAccount(use, screen.life, selectedIssuer, () => this.back())
    if (!this.proof) this.back()
  }

  /** Goes back past the screen that asked for the e-mail address. */
  back(): void {
    this.use.navigation.backOrHome(2)
  }
}
