import type { FirebaseOptions } from '@firebase/app'
import { neighbour } from '../src/foundation/values/links'

/** Settings that a build fixes for its pages outside the app. The app's own stay out of them: those hold its keys. */
interface PageSettings {
  /** The app's project of the cloud; null where the partner backend holds the documents. */
  firebaseConfig: FirebaseOptions | null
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

const backend = `${location.origin}/partner`

const builds: Record<string, PageSettings> = {
  demonstration: {
    firebaseConfig: null,
    backend,
    widgetLibrary: `${backend}/pages/issuers/widget.js`,
    judopayLibrary: `${backend}/pages/judopay.js`,
    socialWall: {
      scripts: `${backend}/pages/wall`,
      siteId: '0f1e2d3c4b5a69788796a5b4c3d2e1f0',
      embedId: '1a2b3c4d5e6f708192a3b4c5d6e7f809',
    },
    freedompayHost: `${neighbour(location.origin, 'cards')}/partner`,
    logo: `${location.origin}/images/salad.webp`,
  },
}

const name = import.meta.env.VITE_BUILD ?? 'demonstration'

export const settings = builds[name] ?? unknownBuild()

function unknownBuild(): never {
  throw new Error(`VITE_BUILD names no build that is known here: ${name}`)
}
