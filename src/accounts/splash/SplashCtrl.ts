import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

/** The screen after "Continue with email": what the app is good for, and the ways to sign up or log in. */
export class SplashCtrl {
  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.splash-email'>,
  ) {
    const { actions, language } = use
    screen.onBack(() => this.back())
    actions.record('access page', { page: 'Splash' })
    language.followDevice().catch(() => {})
  }

  login(): void {
    void this.use.navigation.go('app.login')
  }

  signUp(): void {
    const { requiresAgeConsent } = this.screen.params
    void this.use.navigation.go('app.register', { requiresAgeConsent })
  }

  back(): void {
    const { build, navigation } = this.use
    if (build.settings.features.useGuestMode && navigation.previous) navigation.back()
    else void navigation.go('app.splash')
  }
}
