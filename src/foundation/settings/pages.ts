import type { FirebaseConfig } from './build'

/** What a build fixes for its pages outside the app. The app's own settings stay out of them: those hold its keys. */
export interface PageSettings {
  /** The app's project of the cloud; null where the partner backend holds the documents. */
  firebaseConfig: FirebaseConfig | null
  backend: string
  /** The widget in which issuers of campus cards sign people in. */
  widgetLibrary: string
  /** Judopay's library, with the button of Apple Pay. */
  judopayLibrary: string
  /** The edition's social wall. Its provider names it by two ids, and serves its scripts. */
  socialWall: { scripts: string; siteId: string; embedId: string }
  /** Host of Freedompay's frames and scripts. */
  freedompayHost: string
  /** Logo at the foot of the pages where people pay. */
  logo: string
}
