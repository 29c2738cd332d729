import type { BluetoothAbility } from '../platform'

export const noBluetooth = (): BluetoothAbility => ({
  paired: () => Promise.reject(new Error('A browser knows no paired devices')),
})
