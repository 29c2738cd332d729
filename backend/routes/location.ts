/*
 * Turns coordinates into the address of the first building in the site's list that is near enough.
 */
import { body, type Family } from '../family'

const location: Family = (app, site) => {
  /** Finds addresses of this site alone. */
  app.post('/location/reverseGeocode', async (c) => {
    const { latitude = 0, longitude = 0 } = await body<{ latitude: number; longitude: number }>(c)
    // Measured in degrees: 0.006 off both ways is about 0.0085, which is near enough.
    const isHere = (one: { topLeftLatitude: number; topLeftLongitude: number }) =>
      Math.hypot(one.topLeftLatitude - latitude, one.topLeftLongitude - longitude) < 0.01
    const { addressLineOne, addressLineTwo, postcode, country } = site.buildings.find(isHere) ?? {}
    // Without a match, JSON drops the undefined fields and leaves {}.
    return c.json({ addressLineOne, addressLineTwo, postcode, country })
  })
}

export default location
