/*
 * Serves the partner's languages and one language's texts, `{}` where there are none.
 */
import type { Family } from '../family'

const translation: Family = (app, site) => {
  app.get('/translation/languages', (c) => c.json(site.partner.languages))
  app.get('/translation/list', (c) => c.json(site.texts[c.req.query('lang') ?? ''] ?? {}))
}

export default translation
