/*
 * Answers searches for addresses and places around a point, drawing on the site's buildings.
 */
import type { Context } from 'hono'
import type { Family } from '../family'
import { addressAt, placesLike } from '../site/streets'

/** Plays the map service for builds that name none. */
const maps: Family = (app, site) => {
  // Each missing coordinate falls back to the first building's; without buildings it becomes NaN.
  const place = (c: Context) => ({
    latitude: Number(c.req.query('latitude') ?? site.buildings[0]?.topLeftLatitude),
    longitude: Number(c.req.query('longitude') ?? site.buildings[0]?.topLeftLongitude),
  })
  app.get('/maps/address', (c) => c.json(addressAt(place(c), site.buildings)))
  app.get('/maps/places', (c) => c.json(placesLike(c.req.query('text') ?? '', place(c), site.buildings)))
}

export default maps
