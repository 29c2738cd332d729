/*
 * Stands in for Bluetooth in a browser: `available` is false, and calls reject.
 */
import type { BluetoothAbility } from '../platform'

const refuse = () => Promise.reject(new Error('A browser knows no paired devices'))

export const noBluetooth = (): BluetoothAbility => ({
  available: false,
  paired: refuse,
  connect: refuse,
})
