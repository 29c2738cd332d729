/** An institution may issue campus cards only to its own people, who have an e-mail address of its domain. */
export interface CampusCardSettings {
  /** Null where no issuer does so. */
  TESSEL_INSTITUTION_ISSUER_ID: number | null
  /** Domain without the "@". */
  TESSEL_INSTITUTION_EMAIL_DOMAIN: string
}
