/*
 * Hands out the partner's details and countries just as the site holds them, without asking who is
 * signed in.
 */
import type { Family } from '../family'

const partner: Family = (app, site) => {
  app.get('/partner/retrieve', (c) => c.json(site.partner.record))
  app.get('/partner/retrieveApplication', (c) => c.json(site.partner.application))
  app.get('/partner/getCountries', (c) => c.json(site.partner.countries))
  app.get('/partner/getPartnerCountryInformation', (c) => c.json(site.partner.countryInformation))
}

export default partner
