import type { Services } from '../../foundation/services'

export interface QuantityChange {
  menuItemLevelId: number
  /** Units added; negative: removed. */
  quantityChange: number
  /** Milliseconds since the epoch. */
  timeStamp: number
}

/** Every change of the cart since the last order, which the next one reports. */
export class QuantityChangeService {
  private changes: QuantityChange[] = []

  constructor(use: Services) {
    use.events.on('orderLeft', () => this.resetQuantityChangeMap())
  }

  /** The list itself, to append to. */
  getQuantityChangeMap(): QuantityChange[] {
    return this.changes
  }

  setQuantityChangeMap(changes: QuantityChange[]): void {
    this.changes = changes
  }

  resetQuantityChangeMap(): void {
    this.changes = []
  }
}
