import type { OrderReply } from './placeOrder'

/** An answer that never reaches the phone, though everything was done. */
export class LostReply extends Error {}

export type Mishap = 'refused' | 'lost'

/** Lets one order go wrong, for people who look at what the app does then. */
export class NextMishap {
  next: Mishap | null = null

  around(place: () => OrderReply): OrderReply {
    const mishap = this.next
    this.next = null
    if (mishap === 'refused') return { successful: false, message: 'Your bank has refused the payment' }
    const reply = place()
    if (mishap === 'lost') throw new LostReply()
    return reply
  }
}
