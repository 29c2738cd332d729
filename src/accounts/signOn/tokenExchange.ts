import type { SignInReply } from '../../customer/SsoService'
import { ifRefused } from '../../foundation/http/AccountChanged'
import type { Services } from '../../foundation/services'

interface Trace {
  title: string
  stage: string
  isError?: boolean
}

/** Words for a failed exchange in the action log, by platform. */
const traces = {
  apple: {
    refused: { title: 'Apple SSO Failure', stage: 'dispatchSignInWithApplePayload Failure' },
    failed: { title: 'Apple SSO Failure', stage: 'dispatchSignInWithApplePayload Error' },
  },
  google: {
    refused: { title: 'Google SSO Failure', stage: 'dispatchSignInWithGooglePayload Failure' },
    failed: { title: 'Google SSO Failure', stage: 'dispatchSignInWithGooglePayload Error', isError: true },
  },
  microsoft: {
    refused: {
      title: 'Conditional Access SSO Failure',
      stage: 'SsoService.signInWithMicrosoftOAuth Failure',
    },
    failed: { title: 'Conditional Access SSO Error', stage: 'SsoService.signInWithMicrosoftOAuth Error' },
  },
} satisfies Record<string, { refused: Trace; failed: Trace }>

/**
 * Turns the sign-in of an identity platform into a session of the app. `acceptedTime`: when the person said that they
 * are old enough, where the site wants that kept.
 */
export async function exchangeToken(
  use: Services,
  platform: keyof typeof traces,
  exchange: Promise<SignInReply | null>,
  acceptedTime: number | null,
): Promise<void> {
  const tell = ({ title, stage, isError = false }: Trace, data: object) => {
    use.notices.tellFailure('LOGIN_UNSUCCESSFUL')
    use.actions.record(title, { stage, ...data }, true, isError)
  }
  let reply: SignInReply | null
  try {
    reply = await ifRefused(exchange, (error) => tell(traces[platform].failed, { error }))
  } catch {
    return
  }
  if (reply?.success !== 'True' || !reply.authToken) {
    // The log must not hold the token: it may open the account even so.
    tell(traces[platform].refused, { data: reply && { ...reply, authToken: undefined } })
    return
  }
  const signedIn = await use.session.completeSignIn(reply.authToken, platform)
  // Only now, in the session, does the backend know whose consent it is.
  if (signedIn && acceptedTime) use.account.saveCustomerAgeConsentData(acceptedTime).catch(() => {})
}
