import { calculateDistanceInMeters } from '../../src/foundation/values/measures'
import { body, signedIn, storeOf, type Family } from '../family'

/** Metres that the robots go at most. */
const ROBOTS_REACH = 1500

/** Questions of the checkout beside the price. */
const checkout: Family = (app, site) => {
  app.post('/quote/quote', async (c) => {
    const sent = await body<Record<string, number>>(c)
    signedIn(c)
    const store = storeOf(site, sent.storeId)
    const { destinationLatitude = store.latitude, destinationLongitude = store.longitude } = sent
    const distance = calculateDistanceInMeters(
      destinationLatitude,
      store.latitude,
      destinationLongitude,
      store.longitude,
    )
    if (distance > ROBOTS_REACH)
      return c.json({
        success: false,
        message: 'That is too far for our robots. Please choose a nearer place.',
      })
    return c.json({ success: true, deliveryQuoteId: crypto.randomUUID() })
  })

  /** The account that an institution's references name. */
  app.post('/redeem/validateOrderReferences', async (c) => {
    const sent = await body<Record<string, string>>(c)
    const { allowances } = signedIn(c)
    const checked = Object.entries(site.references.names).map(([field, names]) => {
      const name = names[sent[field] ?? '']
      return [field, { matched: name !== undefined, name }] as const
    })
    const allFieldsMatched = checked.every(([, { matched }]) => matched)
    const account = allowances.filter(({ allowanceName }) => allowanceName === site.references.allowance)
    return c.json({
      ...Object.fromEntries(checked),
      allFieldsMatched,
      validatedAllowances: allFieldsMatched ? account : [],
    })
  })

  /** Countries with their calling codes and currencies, for phone numbers and bills. */
  for (const provider of ['freedompay', 'judopay'])
    app.get(`/${provider}/getCountryInformation`, (c) => c.json(site.partner.billingCountries))
}

export default checkout
