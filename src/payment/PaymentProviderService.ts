import { shallowReactive } from 'vue'
import type { Building } from '../buildings/building'
import type { Services } from '../foundation/services'
import {
  paymentProviders,
  type PaymentProvider,
  type PaymentProviderId,
} from '../foundation/settings/payment'
import { providers } from './providers'

type Paying = Partial<Pick<Building, 'paymentProviders' | 'paymentProvider'>>

const isKnown = (id: number | undefined): id is PaymentProviderId =>
  id !== undefined && id in paymentProviders

/** The building's provider for phones, else its general one, else the one in use. */
export function paymentProviderOf(building: Paying, present: PaymentProviderId): PaymentProviderId {
  const wanted = [building.paymentProviders?.MOBILE?.id, building.paymentProvider?.id]
  return wanted.find(isKnown) ?? present
}

/** The provider through which the customer pays in this building. */
export class PaymentProviderService {
  readonly state = shallowReactive<{ selectedPaymentProvider: PaymentProviderId }>({
    selectedPaymentProvider: 1,
  })

  constructor(private readonly use: Services) {}

  get provider(): PaymentProvider {
    return paymentProviders[this.state.selectedPaymentProvider]
  }

  /** False: the app lacks the plugin that takes the money. People can only pay with what they have already. */
  get canCharge(): boolean {
    const { kit } = providers[this.provider]
    return !kit || this.use.platform.paymentKits[kit] !== null
  }

  choosePaymentProvider(): void {
    const building = this.use.buildings.getCurrentBuilding()
    this.state.selectedPaymentProvider = paymentProviderOf(building, this.state.selectedPaymentProvider)
  }
}
