import { Query } from '../../foundation/screens/Query'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'
import { noneIfNull } from '../categories/Categories'
import type { Subscription } from '../SubscriptionsService'

/** What the site offers to join. */
export class SubscriptionsCtrl {
  readonly offers: Query<readonly Subscription[]>

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.subscriptions'>,
  ) {
    use.actions.record('access page', { page: 'Subscriptions' })
    screen.onBack(() => this.back())
    this.offers = new Query(use, screen.life, () => this.load())
  }

  /** The known subscriptions show at once, also without a network. Undefined: none are known. */
  get known(): readonly Subscription[] | undefined {
    const known = this.use.subscriptions.getBuildingSubscriptions()
    return this.offers.answer ?? (known.length ? known : undefined)
  }

  subscriptionDetails({ id }: Subscription): void {
    void this.use.navigation.go('app.subscription-details', { subscriptionId: id })
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  private async load(): Promise<readonly Subscription[]> {
    const { navigation, subscriptions } = this.use
    const { life, params } = this.screen
    const offers = await subscriptions.fetchBuildingSubscriptions().catch(noneIfNull)
    const wanted = offers.find(({ id }) => idFilterComparator(id, params.subscriptionId))
    // Going back from there leads to the whole list.
    if (wanted && !life.ended)
      void navigation.go('app.subscription-details', { subscriptionId: wanted.id }, { replace: true })
    return offers
  }
}
