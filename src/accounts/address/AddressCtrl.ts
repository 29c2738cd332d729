/*
 * Lists the saved addresses, lets one of them become the default, and leads to the screens that
 * add or change one. The address to work on travels through the addresses service, which is told
 * before the navigation starts.
 */
import { reactive } from 'vue'
import type { CustomerAddress } from '../../customer/records'
import { Busy } from '../../foundation/screens/Busy'
import { Query } from '../../foundation/screens/Query'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

/** The saved delivery addresses. */
export class AddressCtrl {
  /** Addresses, the newest first. */
  readonly saved: Query<CustomerAddress[]>
  /** Busy with the address that is being made the default. */
  readonly busy = new Busy<number>()

  constructor(
    private readonly use: Services,
    screen: Screen<'app.address'>,
  ) {
    const { actions, addresses, navigation } = use
    actions.record('access page', { page: 'Address' })
    screen.onBack(() => navigation.backOrHome())
    this.saved = new Query(use, screen.life, async () => {
      const list = await addresses.getCustomerAddresses()
      // Reactive, so that a changed default shows without asking again. Sorting makes a new array,
      // and an address without an id counts as 0 and comes last.
      return reactive(list.toSorted((a, b) => (b.id ?? 0) - (a.id ?? 0)))
    })
  }

  /**
   * The flags change once the server has agreed, and exactly the given id keeps one. After a
   * refusal the list stays as it was.
   */
  setDefaultAddress(id: number): Promise<void> {
    return this.busy.run(async () => {
      try {
        await this.use.addresses.updateDefaultAddress(id)
        for (const address of this.saved.answer!) address.defaultSelected = address.id === id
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
}
