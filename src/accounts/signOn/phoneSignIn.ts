/*
 * Signs in with an Apple or Google account of the phone. The table `platforms` gives each its way
 * to get an account and its call to the backend; `signInWithPhone` runs the first, and hands the
 * pending second to `exchangeToken`, which completes the session or tells the failure.
 */
import type { Services } from '../../foundation/services'
import { exchangeToken } from './tokenExchange'

/** The sign-ins with an account that the phone has already. */
const platforms = {
  apple: {
    title: 'Apple SSO Failure',
    signIn: ({ platform }: Services) => platform.phoneAccounts.apple(),
    exchange: async ({ edition, sso }: Services, account: object) =>
      sso.dispatchSignInWithApplePayload({ ...account, appId: edition.state.appleBundleIdName }),
  },
  google: {
    title: 'Google SSO Failure',
    signIn: ({ build, platform }: Services) =>
      platform.phoneAccounts.google(
        platform.name === 'android' ? build.settings.features.webAppClientId : null,
      ),
    exchange: async ({ edition, platform, sso }: Services, account: object) => {
      // Device details are optional: if they can't be read, the sign-in goes on with a null
      // platform.
      const device = await platform.device.info().catch(() => null)
      const appId = edition.state.appleBundleIdName
      return sso.dispatchSignInWithGooglePayload({ ...account, appId, platform: device?.platform ?? null })
    },
  },
}

export type PhoneSignIn = keyof typeof platforms

/** Signs in with the phone's account. `acceptedTime`: when the age question was answered; null: it isn't asked. */
export async function signInWithPhone(
  use: Services,
  name: PhoneSignIn,
  acceptedTime: number | null,
): Promise<void> {
  const { title, signIn, exchange } = platforms[name]
  // A rejection becomes a value, so that it and 'unavailable' share one branch for message and
  // log.
  const account = await signIn(use).catch((error: unknown) => new Error(String(error)))
  if (account === 'unavailable' || account instanceof Error) {
    use.notices.tellFailure('LOGIN_UNSUCCESSFUL')
    use.actions.record(title, { stage: `${name} sign-in on the phone`, error: String(account) }, true)
    return
  }
  await exchangeToken(use, name, exchange(use, account), acceptedTime)
}
