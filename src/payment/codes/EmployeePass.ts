/*
 * Fetches an employee's badge as a wallet pass and opens it on an iPhone. `isOffered` tells
 * whether to show the offer at all; `open` asks the backend for the pass, turns the reply into an
 * address and hands that to the browser. The pass may come as an address or as bytes, and bytes
 * get a temporary address of their own. Problems end in an alert, apart from a change of account,
 * which stays silent.
 */
import type { WalletPassReply } from '../../customer/CampusCardService'
import { AccountChanged } from '../../foundation/http/AccountChanged'
import { messageOf } from '../../foundation/http/reply'
import { Busy } from '../../foundation/screens/Busy'
import type { Services } from '../../foundation/services'
import { fromBase64 } from '../../foundation/storage/base64'
import type { TextKey } from '../../foundation/texts/keys'

const PASS_TYPE = 'application/vnd.apple.pkpass'
/** Milliseconds that the phone may take to read a pass. */
const READING = 60_000

/** The employee's badge as a pass in the wallet of an iPhone. */
export class EmployeePass {
  readonly busy = new Busy()

  constructor(private readonly use: Services) {}

  /** Whether people can have the pass: only where tills know badges. */
  get isOffered(): boolean {
    // Needs the outlets to be loaded: with an empty list no tender is found, and the pass isn't
    // offered.
    const { customer, platform, stores } = this.use
    return (
      platform.name === 'ios' &&
      !!customer.load()?.employeeIdentifier &&
      ['STRIPE', 'FREEDOMPAY'].includes(this.provider) &&
      stores.getStores().some(({ linkedStorePaymentTenders }) => linkedStorePaymentTenders.length > 0)
    )
  }

  async open(): Promise<void> {
    if (!this.use.customer.load()?.employeeIdentifier) {
      this.tell('EMPLOYEE_IDENTIFIER_REQUIRED')
      return
    }
    // Two taps in a row lead to one request and one opened pass.
    await this.busy.run(async () => {
      try {
        const reply = await this.use.campusCard.generateEmployeeAppleWalletPass()
        // Either flag counts as success. A successful reply without address or bytes still ends in
        // the error below.
        const pass = (reply?.success || reply?.successful) && addressIn(reply)
        // A blob address exists just inside the app's own page, so a browser that can't reach such
        // pages couldn't load it.
        const isOwn = pass && pass.startsWith('blob:')
        if (isOwn && !this.use.platform.browser.reachesPages) this.tell('YOUR_BADGE_CANT_BE_ADDED___')
        else if (pass) this.show(pass)
        else this.tell('APPLE_WALLET_PASS_ERROR', messageOf(reply))
      } catch (refusal) {
        // The answer belonged to an account that is no longer in use, so whoever is there now
        // isn't told.
        if (!(refusal instanceof AccountChanged)) this.tell('APPLE_WALLET_PASS_ERROR')
      }
    })
  }

  private get provider(): string {
    return this.use.paymentProvider.provider
  }

  private show(address: string): void {
    const { actions, notices, platform } = this.use
    actions.record('open apple wallet pass', { paymentProvider: this.provider })
    try {
      platform.browser.open(address, 'inApp')
    } catch (error) {
      // A failed opening is caught here, so it gets its own title instead of the general error in
      // `open`.
      void notices.alert(String(error), this.use.texts.t('THERE_WAS_AN_ERROR_OPENING_WALLET_PASS'))
    }
  }

  private tell(problem: TextKey, words?: string | null): void {
    const { notices, texts } = this.use
    // Null or missing words fall back to the text of the problem.
    void notices.alert(words ?? texts.t(problem), texts.t('ERROR'))
  }
}

/** Address of the pass. A pass that came with the reply gets one for as long as the phone reads it. */
function addressIn({ appleWalletPassUrl, passBase64, passUrl, url }: WalletPassReply): string | undefined {
  // An address in the reply wins over bytes, in the order listed here.
  const address = appleWalletPassUrl || passUrl || url
  if (address || !passBase64) return address
  const own = URL.createObjectURL(new Blob([fromBase64(passBase64)], { type: PASS_TYPE }))
  // A blob stays in memory until its address is revoked. Revoking at once could take it away
  // before the phone has read it.
  setTimeout(() => URL.revokeObjectURL(own), READING)
  return own
}
