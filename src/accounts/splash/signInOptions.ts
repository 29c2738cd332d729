import type { Building } from '../../buildings/building'
import type { BuildingSsoProvider } from '../../customer/SsoService'
import type { PrimarySso } from '../../foundation/settings/editions'

/** Ways to sign in that the build allows. */
interface Allowed {
  enableSignInWithApple: boolean
  enableSignInWithGoogle: boolean
  useGuestMode: boolean
}

/** The ways in that the first screen offers. Without a building, nothing is hidden. */
export function signInOptions(allowed: Allowed, showGuestOption: boolean, building: Partial<Building>) {
  const { hideSocialLogin, hideEmailLogin, hideGuestLogin, requiresAgeConsent } = building
  return {
    hasContinueWithApple: allowed.enableSignInWithApple && !hideSocialLogin,
    hasContinueWithGoogle: allowed.enableSignInWithGoogle && !hideSocialLogin,
    hasContinueWithEmail: !hideEmailLogin,
    hasContinueAsGuest: allowed.useGuestMode && showGuestOption && !hideGuestLogin,
    requiresAgeConsent: requiresAgeConsent ?? false,
  }
}

/**
 * The companies that have a button: the edition's own, and those of the building. A building that names the edition's
 * company takes over its button.
 */
export function primarySsoList(
  edition: Partial<PrimarySso>,
  providers: readonly BuildingSsoProvider[],
  imgUrl: string,
): PrimarySso[] {
  const { domain, apiKey, name = '', logoImage = '' } = edition
  const buttons = new Map<string, PrimarySso>()
  if (domain && apiKey) buttons.set(apiKey, { domain, apiKey, name, logoImage })
  for (const { logoUrl, isPrimary, ...provider } of providers)
    if (isPrimary)
      buttons.set(provider.apiKey, { ...provider, logoImage: logoUrl ? `${imgUrl}/sso/${logoUrl}` : '' })
  return [...buttons.values()]
}
