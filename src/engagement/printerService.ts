import { shallowReactive } from 'vue'
import type { BluetoothDevice } from '../platform/platform'
import type { Services } from '../foundation/services'

type Uses = Pick<Services, 'platform' | 'storage'>

/** The receipt printer of a kiosk. */
export class PrinterService {
  readonly state = shallowReactive({ selected: null as BluetoothDevice | null })

  constructor(private readonly use: Uses) {}

  /** Chooses the stored printer again, if the kiosk is still paired with it. Never rejects. */
  async autoSetBTPrinter(): Promise<void> {
    const { platform, storage } = this.use
    const stored = await storage.getSelectedPrinter<BluetoothDevice>()
    if (!stored?.id) return
    const devices = await platform.bluetooth.paired().catch(() => [])
    const printer = devices.find(({ id }) => id.includes(stored.id))
    if (printer) this.state.selected = printer
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly printer: PrinterService
  }
}
