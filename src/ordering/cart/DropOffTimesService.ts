import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import { withDropOffTime, withoutDropOffTime } from './dropOffTime'

/** The phone's key for the time that was chosen last at a store, for the whole order. */
export const lastTimeKey = (storeId: number | string): string => `previousSelectedTime-${storeId}`

/** Drop-off times of single lines: at an event, people may eat at different hours. Milliseconds since the epoch. */
export class DropOffTimesService {
  readonly state = shallowReactive({
    /** The last time that a line can have; null: one time holds for the whole order. */
    latest: null as number | null,
  })

  constructor(private readonly use: Services) {
    use.events.on('orderLeft', () => (this.state.latest = null))
  }

  /** Lets each line have a time of its own, which begins as the last one that it can have. */
  setMultipleDeliveryTime(latest: number): void {
    this.state.latest = latest
    this.use.cart.rewrite((line) => ({ ...line, selectedTime: latest }))
  }

  updateCartItemSelectedTime(lineId: string, selectedTime: number): void {
    this.use.cart.rewrite((line) => (line.id === lineId ? { ...line, selectedTime } : line))
  }

  /** Writes the times into the comments, where the kitchen reads them. */
  saveSelectedTimes(): void {
    const { build, cart } = this.use
    if (!cart.state.lines.some(({ selectedTime }) => selectedTime)) return
    cart.rewrite((line) => {
      if (!line.selectedTime) return line
      const time = new Date(line.selectedTime)
      return { ...line, comments: withDropOffTime(line.comments, time, build.state.timeFormat) }
    })
  }

  /** One time holds for the whole order again. */
  removeSelectedTimes(): void {
    this.state.latest = null
    this.use.cart.rewrite((line) => {
      const { selectedTime, ...rest } = line
      const comments = withoutDropOffTime(line.comments)
      return selectedTime || comments !== line.comments ? { ...rest, comments } : line
    })
  }
}
