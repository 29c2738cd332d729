/*
 * Builds the page settings of the demonstration from `location.origin`, so the addresses follow
 * whatever host serves the app. `backend` comes first because the library and wall addresses
 * extend it.
 */
import { neighbour } from '../../values/links'
import type { PageSettings } from '../pages'

const backend = `${location.origin}/partner`

const pages: PageSettings = {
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
}

export default pages
