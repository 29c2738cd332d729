import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

/** Announces ordering at the canteen, before it is there. */
export class CollectCanteenCtrl {
  constructor(
    private readonly use: Services,
    { life }: Screen<'app.collect-canteen'>,
  ) {
    life.onEnd(use.platform.backButton.register(50, () => use.navigation.back()))
  }

  openApp(): void {
    void this.use.notices.alert('Will be open soon.', 'Coming soon!')
  }

  back(): void {
    void this.use.navigation.go('app.before-home')
  }
}
