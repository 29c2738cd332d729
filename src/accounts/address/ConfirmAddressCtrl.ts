import { reactive } from 'vue'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { addressForm, isSaved, whatIsMissing, type AddressForm } from './addressForm'

/** Completes a new address, or changes or deletes a saved one. */
export class ConfirmAddressCtrl {
  readonly state
  readonly busy = new Busy()
  /** The saved address; null: a new one is made. */
  private readonly saved

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.confirm-address'>,
  ) {
    const { actions, addresses, navigation } = use
    const { lastAddress } = addresses.state
    this.saved = isSaved(lastAddress) ? lastAddress : null
    this.state = reactive({ addressObject: addressForm(addresses.state) })
    actions.record('access page', { page: 'Confirm Address' })
    // After a reload, the place picked on the map is forgotten, and there is nothing to save.
    if (!this.saved && !addresses.state.locationSetByUser)
      void navigation.go('app.address', {}, { replace: true })
    screen.onBack(() => navigation.backOrHome())
  }

  get showDeleteButton(): boolean {
    return !!this.saved
  }

  /** Saves the address. If a field is still empty, a toast says so, and the result is that field. */
  async saveAddress(): Promise<keyof AddressForm | null> {
    const { addresses, notices, texts } = this.use
    const { lat, lng, ...fields } = this.state.addressObject
    const missing = whatIsMissing(this.state.addressObject)
    if (missing) {
      notices.toast(texts.t(missing.message))
      return missing.field
    }
    const address = { ...fields, latitude: lat, longitude: lng }
    // A new address was picked on the map screen, which is left, too.
    await this.send(this.saved ? 1 : 2, () =>
      addresses.updateCustomerAddress(this.saved ? { ...address, id: this.saved.id } : address),
    )
    return null
  }

  async deleteAddress(): Promise<void> {
    const { actions, addresses, notices, texts } = this.use
    const { saved } = this
    if (!saved || this.busy.now) return
    const question = texts.question('ARE_YOU_SURE_YOU_WANT_TO_DELETE_THIS_ADDRESS')
    const title = texts.title('DELETE_ADDRESS')
    if (!(await notices.confirm(question, title, 'destructive'))) return
    actions.record('customer confirmed to delete address')
    await this.send(1, () => addresses.deleteCustomerAddress(saved))
  }

  /** Sends a change, and leaves. The buttons rest until the screen has gone, so that nothing is sent twice. */
  private send(stepsBack: number, request: () => Promise<unknown>): Promise<void> {
    const { life } = this.screen
    return this.busy.run(async () => {
      try {
        await request()
      } catch (refusal) {
        this.use.notices.tellFailure('ERROR', refusal)
        return
      }
      if (life.ended) return
      this.use.navigation.backOrHome(stepsBack)
      await new Promise<void>((resolve) => life.onEnd(resolve))
    })
  }
}
