import type { CampusCardSettings } from './campusCard'
import type { Edition } from './editions'
import type { SignOnSettings } from './signOn'
import type { HostedPages } from './hostedPages'

/** Everything that one build of the app fixes: whose it is, where its backends are, what it may do. */
export interface BuildSettings {
  /** The edition of this build, a key of `editions`. Every request tells the backend of it. */
  applicationId: number
  /** The caterer that runs the backend. */
  partnerId: number
  /** Four dotted numbers. The backend turns away versions that are too old for it. */
  buildNumber: string
  features: BuildFeatures
  addresses: Addresses
  editions: Readonly<Record<number, Edition>>
  signOn: SignOnSettings
  hostedPages: HostedPages
  campusCard: CampusCardSettings
  storageCipherKeys: StorageCipherKeys
  /** The project of the cloud; null where the partner backend holds the documents. */
  firebaseConfig: FirebaseConfig | null
  /** Opens the map provider's service; null where the partner backend knows the addresses. */
  mapKey: string | null
  /** The key under which the captcha's provider knows the app; null for a build without captcha. */
  captchaSiteKey: string | null
  /** Sites that verify their visitors send it by e-mail; empty: none of those sites can be joined. */
  CHECK_IN_VERIFICATION_CODE: string
  /** The outside caterer whose menu some sites offer, as its entry on the landing screen names it. */
  EXTERNAL_CATERING_NAME: string
  /** Where that menu is, with a slash at its end. */
  EXTERNAL_CATERING_MENU_URL: string
  /** The policy of those who watch over shops without tills. */
  AIFI_PRIVACY_POLICY_URL: string
}

export interface BuildFeatures {
  /** True for a build that shows people round: links to the partner's pages explain themselves instead of opening. */
  isSandbox: boolean
  /** True: a browser can play a phone, on which payments aren't real. Never in a build for customers. */
  playsPhones: boolean
  /** True: Google Pay may be offered on Android. */
  googlePayApproved: boolean
  /** True, as for the next two: the phone's own sheet takes the place of the provider's page with a button. */
  useNativeGooglePayFreedompay: boolean
  useNativeApplePayFreedompay: boolean
  useNativeApplePayJudopay: boolean
  /** True: people without a session are led to the guest check-in instead of the sign-in screen. */
  useGuestMode: boolean
  /** True: buildings that don't say which home screen they want have the older one. */
  useLegacyHomePage: boolean
  enableSignInWithApple: boolean
  enableSignInWithGoogle: boolean
  /** The web client id that Google sign-in asks for on Android. */
  webAppClientId: string
}

/** Absolute addresses without a slash at the end. */
export interface Addresses {
  /** The backend of each partner. */
  partners: Readonly<Record<number, string>>
  /** The backends of partners whose customers are served by country. */
  partnersByCountry: Readonly<Record<number, Readonly<Record<string, string>>>>
  /** Where a partner's large public lists come from, if not from its backend. */
  contentDelivery: Readonly<Record<number, string>>
  logs: string
  /** Pictures, until the backend names its own picture host. */
  images: string
  /** The card library of the payment provider Stripe. */
  stripeLibrary: string
  /** The card library of Judopay. */
  judopayLibrary: string
  /** The library of the captcha's provider. */
  captchaLibrary: string
}

/** Base64. They come with the build, never from the repository. */
export interface StorageCipherKeys {
  /** 16 bytes. */
  key: string
  /** The 12-byte nonce of values that early builds stored. Nothing is written with it any more. */
  iv: string
}

export interface FirebaseConfig {
  apiKey: string
  authDomain: string
  databaseURL: string
  projectId: string
  storageBucket: string
  messagingSenderId: string
  appId: string
}
