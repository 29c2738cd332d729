import { reactive } from 'vue'
import type { CustomerAddress } from '../../customer/records'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'

/** The saved delivery addresses. */
export class AddressCtrl {
  readonly state = reactive({
    loading: true,
    /** Addresses, the newest first. */
    addresses: [] as CustomerAddress[],
    /** Why the addresses couldn't be loaded. */
    trouble: null as TextKey | null,
  })
  /** Busy with the address that is being made the default. */
  readonly busy = new Busy<number>()

  constructor(
    private readonly use: Services,
    screen: Screen<'app.address'>,
  ) {
    const { actions, navigation, platform } = use
    actions.record('access page', { page: 'Address' })
    screen.onBack(() => navigation.backOrHome())
    screen.life.onEnd(platform.network.onChange((online) => online && this.state.trouble && void this.load()))
    void this.load()
  }

  setDefaultAddress(id: number): Promise<void> {
    return this.busy.run(async () => {
      try {
        await this.use.addresses.updateDefaultAddress(id)
        for (const address of this.state.addresses) address.defaultSelected = address.id === id
      } catch (refusal) {
        this.use.notices.tellFailure('ERROR', refusal)
      }
    }, id)
  }

  goToNewAddress(): void {
    this.use.addresses.beginNew()
    void this.use.navigation.go('app.new-address')
  }

  goToUpdateAddress(address: CustomerAddress): void {
    this.use.addresses.edit(address)
    void this.use.navigation.go('app.confirm-address')
  }

  async load(): Promise<void> {
    const { addresses, platform } = this.use
    Object.assign(this.state, { loading: true, trouble: null })
    try {
      const list = await addresses.getCustomerAddresses()
      this.state.addresses = list.toSorted((a, b) => (b.id ?? 0) - (a.id ?? 0))
    } catch (refusal) {
      this.state.trouble = reasonOf(refusal, platform)
    }
    this.state.loading = false
  }
}
