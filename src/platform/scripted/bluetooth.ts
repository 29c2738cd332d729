import type { BluetoothAbility, BluetoothDevice } from '../platform'

export class ScriptedBluetooth implements BluetoothAbility {
  devices: BluetoothDevice[] = []

  async paired(): Promise<BluetoothDevice[]> {
    return this.devices
  }
}
