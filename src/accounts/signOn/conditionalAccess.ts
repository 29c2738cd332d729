import type { SsoInformation } from '../../customer/SsoService'
import type { Services } from '../../foundation/services'
import type { MicrosoftSignIn, PhoneAccount, Platform } from '../../platform/platform'

/** A step of the phone's Microsoft sign-in that failed. */
export class MicrosoftFailure extends Error {
  constructor(
    readonly stage: string,
    readonly reason = '',
  ) {
    super(stage)
  }
}

const failure = (stage: string) => (error: unknown) =>
  Promise.reject(new MicrosoftFailure(stage, String(error)))

/** The account with which the phone signs in at Microsoft. Rejects with a `MicrosoftFailure`. */
export async function microsoftAccount(
  { build, platform }: Services,
  { clientId, tenantId }: SsoInformation,
): Promise<PhoneAccount | 'unavailable'> {
  if (!clientId || !tenantId) return 'unavailable'
  const { microsoftLoginAddress } = build.settings.signOn
  const configuration = getMsalConfig(clientId, tenantId, microsoftLoginAddress, platform.name)
  const signIn = await platform.phoneAccounts.microsoft(configuration).catch(failure('initialisation'))
  return signIn === 'unavailable' ? signIn : signedIn(signIn)
}

/** The set-up of the phone's Microsoft sign-in. `loginAddress` is a setting of the build. */
export function getMsalConfig(
  clientId: string,
  tenantId: string,
  loginAddress: string,
  platform: Platform['name'],
) {
  return {
    clientId,
    tenantId,
    accountMode: 'SINGLE',
    authorizationUserAgent: 'DEFAULT',
    multipleCloudsSupported: false,
    brokerRedirectUri: platform === 'android',
    scopes: ['User.Read'],
    authorities: [
      { type: 'AAD', audience: 'AzureADMyOrg', authorityUrl: loginAddress + tenantId, default: true },
    ],
  }
}

/** Signs in. The person is asked only when the phone can't do it by itself. */
async function signedIn(signIn: MicrosoftSignIn): Promise<PhoneAccount> {
  const silent = await signIn.silently().catch(() => 'failed' as const)
  if (silent === null) throw new MicrosoftFailure('silent sign-in without an account')
  if (silent !== 'failed') return silent
  const account = await signIn.interactively().catch(failure('interactive sign-in error'))
  if (!account) throw new MicrosoftFailure('interactive sign-in without an account')
  return account
}

/**
 * Address that opens the sign-in in the Edge browser, which proves that the phone is managed by its company where the
 * phone itself has no Microsoft sign-in. Null: the person doesn't want it.
 */
export async function edgeAddress(
  { actions, notices, platform, texts }: Services,
  signInAddress: string,
): Promise<string | null> {
  const goesOn = await notices.confirm(
    texts.t('PLEASE_CONFIRM_YOU_HAVE_THE_LATEST_EDGE_BROWSER_TO_PROCEED'),
    texts.title('EDGE_BROWSER_CONFIRMATION'),
    { no: 'CANCEL', yes: 'CONTINUE' },
  )
  if (!goesOn) {
    actions.record('Customer cancelled sign in attempt with edge browser')
    return null
  }
  const isIos = platform.name === 'ios'
  actions.record('Customer attempting to sign in with edge browser', {
    'device platform': isIos ? 'ios' : 'non ios',
    type: 'Conditional SSO login',
  })
  return (isIos ? 'microsoft-edge-' : 'microsoft-edge:') + signInAddress
}
