import type { Services } from '../../foundation/services'

/** An order that a robot is to deliver. */
export interface DeliveryQuoteRequest {
  storeId: number
  /** Milliseconds since the epoch. */
  requestedCompletionTime: number
  addressLineOne: string
  addressLineTwo: string
  postcode: string
  deliveryInstructions: string
  items: { name: string; price: number; quantity: number }[]
  destinationLatitude?: number
  destinationLongitude?: number
}

interface DeliveryQuoteReply {
  success?: boolean
  /** Why the order can't be delivered. */
  message?: string
}

export class DeliveryService {
  constructor(private readonly use: Services) {}

  /** Whether the order can be delivered there and then. */
  quote(request: DeliveryQuoteRequest): Promise<DeliveryQuoteReply | null> {
    return this.use.accountBackend.post('/quote/quote', { ...request })
  }
}
