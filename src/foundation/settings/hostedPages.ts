/** Pages outside the app that it opens or frames. */
export interface HostedPages {
  /** The maker's own cookie policy, where no partner names another. */
  DEFAULT_COOKIE_POLICY_URL: string
  /** The card pages of Freedompay, where its credentials name no other host. */
  FREEDOMPAY_API_LINK_FALL_BACK: string
  /** The terms of the maker of gift cards. */
  GIFT_CARD_TERMS_URL: string
  GIFT_CARD_PRIVACY_URL: string
  /** The pages with the button of Apple's or Google's wallet, where the provider's credentials name no other host. */
  FREEDOMPAY_APPLEPAY_URL_FALL_BACK: string
  FREEDOMPAY_GOOGLEPAY_URL_FALL_BACK: string
  JUDOPAY_APPLEPAY_URL_FALL_BACK: string
  /** The logo on Worldline's checkout. */
  WORLDLINE_MERCHANT_LOGO_URL: string
  /** Links a campus card through its issuer's own sign-in. */
  BRAZIER_HTML_LOCATION: string
  /** The terms of paying through the payroll. */
  ORLA_TERMS_AND_CONDITIONS_URL: string
  /** The platform with the surveys of sites: scheme and host, without a slash at the end. */
  SHAPE_ORIGIN: string
  /** Our page with the social wall, on another host than the app. */
  SOCIAL_WALL_URL: string
}
