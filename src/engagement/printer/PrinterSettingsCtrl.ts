/*
 * Lists the Bluetooth printers that the printer service finds, and hands the chosen one back to
 * that service. The list is one query, which search asks again while searching shows that it runs.
 */
import { Query } from '../../foundation/screens/Query'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { BluetoothDevice } from '../../platform/platform'

/** Lets people choose on which printer a kiosk prints its tickets. */
export class PrinterSettingsCtrl {
  readonly devices: Query<readonly BluetoothDevice[]>
  readonly searching = new Busy()

  constructor(
    private readonly use: Services,
    screen: Screen<'app.printer-settings'>,
  ) {
    use.actions.record('access page', { page: 'PrinterSettings' })
    screen.onBack(() => this.back())
    this.devices = new Query(use, screen.life, () => use.printer.searchBt())
  }

  async search(): Promise<void> {
    // Asks the existing query again rather than making a new one, so whatever shows devices keeps
    // its source.
    await this.searching.run(() => this.devices.ask())
  }

  select(device: BluetoothDevice): void {
    const { actions, printer } = this.use
    actions.record('printer select', { printer: device.id })
    printer.setBTPrinter(device, true)
  }

  /** Leads to the outlet of the kiosk. */
  back(): void {
    const { navigation, session } = this.use
    const { isKioskTablet, kioskStoreId } = session.state
    const how = { replace: true }
    // A store id of -1 means that the kiosk has no store, so it goes home like other devices.
    // Replacing the entry keeps this page out of the way back.
    if (isKioskTablet && kioskStoreId !== -1) void navigation.go('app.store', { storeId: kioskStoreId }, how)
    else void navigation.go('app.home', {}, how)
  }
}
