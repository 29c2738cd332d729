/*
 * Finds the client whose sign-in address the build's settings already hold, so that the flow can
 * skip the backend's question. `shortcutTo` builds the list from the given settings and returns
 * the first entry that matches both key and building, or null, upon which the flow asks the
 * backend.
 */
import { KESTREL_BUILDING_ID, type SignOnSettings } from '../../foundation/settings/signOn'

/** A client whose sign-in page opens without asking the backend for its address first. */
export interface Shortcut {
  apiKey: string
  authorisation: string
  /** The only building where it applies; missing: it applies everywhere. */
  building?: string
  /** Words for the client's attempts in the action log. */
  log: { start: string; type: string; failure: string; refused: string; unreachable: string }
}

const shortcuts = (settings: SignOnSettings): Shortcut[] => [
  {
    apiKey: settings.KESTREL_SSO_API_KEY,
    authorisation: settings.KESTREL_IDP_REDIRECT_URL,
    building: KESTREL_BUILDING_ID,
    log: {
      start: 'Customer attempting to sign in with any browser for Kestrel building',
      type: 'SSO login custom for Kestrel',
      failure: 'Customer attempting to sign in with any browser for Kestrel building',
      refused: 'Kestrel SSO login code verifier did not persist but API call returned',
      unreachable: 'Kestrel SSO login code verifier did not persist and errored out',
    },
  },
  {
    apiKey: settings.MARLOW_SSO_API_KEY,
    authorisation: settings.MARLOW_IDP_REDIRECT_URL,
    log: {
      start: 'Customer attempting to sign in with any browser for the Marlow building',
      type: 'SSO login custom for Marlow building',
      failure: 'Customer attempting to sign in with any browser for Marlow building',
      refused: 'Marlow SSO login code verifier did not persist but API call returned',
      unreachable: 'Marlow SSO login code verifier did not persist and errored out',
    },
  },
]

export function shortcutTo(settings: SignOnSettings, apiKey: string, buildingId: number): Shortcut | null {
  // Building ids are kept as text here, so the number is converted before comparing. The Kestrel
  // key in building 1 finds nothing, while the Marlow entry names no building and fits in any.
  const fits = ({ building }: Shortcut) => !building || building === String(buildingId)
  // The key alone isn't enough: both conditions must hold for the same entry.
  return shortcuts(settings).find((shortcut) => shortcut.apiKey === apiKey && fits(shortcut)) ?? null
}
