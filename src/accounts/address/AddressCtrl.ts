import { reactive } from 'vue'
import type { CustomerAddress } from '../../customer/records'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

type Uses = Pick<Services, 'actions' | 'addresses' | 'navigation' | 'platform'>

/** The saved delivery addresses. */
export class AddressCtrl {
  readonly state = reactive({
    loading: true,
    /** The newest first. */
    addresses: [] as CustomerAddress[],
    /** The address that is being made the default; 0: none. */
    choosing: 0,
  })

  constructor(
    private readonly use: Uses,
    private readonly screen: Screen<'app.address'>,
  ) {
    const { actions, navigation, platform } = use
    actions.record('access page', { page: 'Address' })
    screen.life.onEnd(platform.backButton.register(50, () => navigation.backOrHome()))
    void this.load()
  }

  async setDefaultAddress(id: number): Promise<void> {
    if (this.state.choosing) return
    this.state.choosing = id
    try {
      await this.use.addresses.updateDefaultAddress(id)
      for (const address of this.state.addresses) address.defaultSelected = address.id === id
    } catch {
      // The default stays where it was, and so does its mark.
    } finally {
      this.state.choosing = 0
    }
  }

  goToNewAddress(): void {
    this.use.addresses.state.lastAddress = null
    void this.use.navigation.go('app.new-address')
  }

  goToUpdateAddress(lastAddress: CustomerAddress): void {
    const { addresses, navigation } = this.use
    Object.assign(addresses.state, { lastAddress, addressSearchedByUser: null, locationSetByUser: null })
    void navigation.go('app.confirm-address')
  }

  private async load(): Promise<void> {
    const list = await this.use.addresses.getCustomerAddresses().catch(() => [])
    if (this.screen.life.ended) return
    this.state.addresses = list.toSorted((a, b) => (b.id ?? 0) - (a.id ?? 0))
    this.state.loading = false
  }
}
