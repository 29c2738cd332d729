/** The kind of a sign-on provider that runs the code flow with a proof key. */
export const SSO_TYPE_OIDC = 'oidc'

/** The building whose own identity provider is asked directly. */
export const KESTREL_BUILDING_ID = '5475'

export interface SignOnSettings {
  /** Corporate e-mail domain, with its "@", to the key of its provider, or to the domain whose key it shares. */
  ssoAPIKeys: SsoKeyMap
  KESTREL_IDP_REDIRECT_URL: string
  KESTREL_SSO_API_KEY: string
  MARLOW_IDP_REDIRECT_URL: string
  MARLOW_SSO_API_KEY: string
  /** The login address of the Microsoft identity platform; the tenant's id follows. */
  microsoftLoginAddress: string
  /** Where one cloud document is read without the library of the cloud, at the level of projects. */
  FIREBASE_GET_URL: string
}

export type SsoKeyMap = Readonly<Record<string, string>>
