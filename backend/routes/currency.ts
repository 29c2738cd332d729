import type { Family } from '../family'

const currency: Family = (app, site) => {
  /** The connectivity probe: `false` would mean that the site is closed for maintenance. */
  app.get('/currency/ping', (c) => c.json(true))
  app.get('/currency/list', (c) => c.json(site.partner.currencies))
}

export default currency
