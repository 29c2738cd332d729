/*
 * Shows a notice that ordering opens soon, and leads away from the screen.
 */
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

/** Announces ordering at the canteen, before it is there. */
export class CollectCanteenCtrl {
  constructor(
    private readonly use: Services,
    screen: Screen<'app.collect-canteen'>,
  ) {
    // This handler returns to the previous screen, whereas `back` goes to `app.before-home`
    // wherever the person came from.
    screen.onBack(() => use.navigation.back())
  }

  openApp(): void {
    const { notices, texts } = this.use
    void notices.alert(texts.t('WILL_BE_OPEN_SOON'), texts.t('COMING_SOON'))
  }

  back(): void {
    void this.use.navigation.go('app.before-home')
  }
}
