import type { BluetoothAbility, BluetoothDevice, BluetoothLink } from '../platform'

/** Keeps what it was sent. Any step may fail, or last for ever. */
export class ScriptedBluetooth implements BluetoothAbility {
  available = true
  devices: BluetoothDevice[] = []
  readonly written: Uint8Array[] = []
  /** Connections that are open. */
  open = 0
  steps: { connect?: () => Promise<void>; write?: () => Promise<void>; close?: () => Promise<void> } = {}

  async paired(): Promise<BluetoothDevice[]> {
    return this.devices
  }

  async connect(): Promise<BluetoothLink> {
    await this.steps.connect?.()
    this.open += 1
    return {
      write: async (bytes) => {
        await this.steps.write?.()
        this.written.push(bytes)
      },
      close: async () => {
        this.open -= 1
        await this.steps.close?.()
      },
    }
  }
}
