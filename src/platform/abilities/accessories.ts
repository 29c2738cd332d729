export interface BluetoothDevice {
  id: string
  name: string
  /** Where a connection to it leads. Without one it can't be used. */
  address?: string
  class?: number
}

/** A connection that takes commands to a device. */
export interface BluetoothLink {
  /** Each byte goes as it is. */
  write(bytes: Uint8Array<ArrayBuffer>): Promise<void>
  close(): Promise<void>
}

export interface BluetoothAbility {
  /** False: nothing below works. */
  readonly available: boolean
  /** The devices that the phone is paired with. Rejects while Bluetooth is off. */
  paired(): Promise<BluetoothDevice[]>
  /** `address`: of a paired device. */
  connect(address: string): Promise<BluetoothLink>
}

/** The phone's own record of what its owner eats. */
export interface HealthAbility {
  /** Asks the person to let the app add the calories of meals. False where there is no such record. */
  requestCalories(): Promise<boolean>
  /** Rejects when the person hasn't allowed it. */
  addCalories(kilocalories: number): Promise<void>
}
