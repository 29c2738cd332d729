import { computed, shallowRef } from 'vue'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { resolveSso, signOnDomain, withBuildingProviders } from './providers'
import { SignOnFlow } from './SignOnFlow'

/** Single sign-on on a screen where the typed address tells the company. */
export class AddressSignOn {
  readonly flow: SignOnFlow
  /** The e-mail domain of the company that signs on the person; null for none. */
  readonly company = computed(() => signOnDomain(this.keys.value, this.address()))
  private readonly keys

  constructor(
    private readonly use: Services,
    life: Lifetime,
    /** The address as it is typed so far. */
    private readonly address: () => string,
  ) {
    this.keys = shallowRef(use.build.settings.signOn.ssoAPIKeys)
    this.flow = new SignOnFlow(use, life)
    void this.askBuilding()
  }

  start(): Promise<void> {
    return this.flow.start(resolveSso(this.keys.value, this.company.value))
  }

  /** Asks for the companies of the site. Without an answer, those that the build knows stay. */
  private async askBuilding(): Promise<void> {
    const { buildings, sso } = this.use
    const providers = await sso.getBuildingSso(buildings.getBuildingId()).catch(() => [])
    this.keys.value = withBuildingProviders(this.keys.value, providers)
  }
}
