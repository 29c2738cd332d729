import { shallowReactive } from 'vue'
import type { BluetoothDevice } from '../platform/platform'
import { Busy } from '../foundation/screens/Busy'
import { fetchLate } from '../foundation/screens/fetchLate'
import type { Services } from '../foundation/services'
import type { Trade } from '../orders/records/trade'

const printing = () => import('./printer/printing')

/** The printer of a kiosk. */
export class PrinterService {
  readonly state = shallowReactive({ selected: null as BluetoothDevice | null })
  /** Busy while a ticket is printed. Others sent meanwhile are dropped. */
  readonly printing = new Busy()

  constructor(private readonly use: Services) {}

  /** The printers with which the kiosk is paired. */
  searchBt(): Promise<BluetoothDevice[]> {
    return this.use.platform.bluetooth.paired()
  }

  getBTPrinter(): BluetoothDevice | null {
    return this.state.selected
  }

  /** `save`: the printer is chosen again at the next start. */
  setBTPrinter(device: BluetoothDevice, save: boolean): void {
    this.state.selected = device
    if (save) this.use.storage.setSelectedPrinter(device).catch(() => {})
  }

  /** Chooses the stored printer again, if the kiosk is still paired with it. Never rejects. */
  async autoSetBTPrinter(): Promise<void> {
    const stored = await this.use.storage.getSelectedPrinter<BluetoothDevice>()
    if (!stored?.id) return
    const devices = await this.searchBt().catch(() => [])
    const printer = devices.find(({ id }) => id.includes(stored.id))
    if (printer) this.setBTPrinter(printer, false)
  }

  async printTrade(order: Trade | undefined): Promise<void> {
    const module = await fetchLate(this.use, printing)
    await module?.printTrade(this.use, order)
  }

  async testPrint(): Promise<void> {
    const module = await fetchLate(this.use, printing)
    await module?.testPrint(this.use)
  }
}
