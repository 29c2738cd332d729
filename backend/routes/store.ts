/*
 * Tells the app about outlets: which ones a customer sees, whether one is open, how far away it is
 * and how to get in. Apart from the list, the routes for a single outlet find it through storeOf.
 * Favourites are the only thing changed here, and they live on the account.
 */
import { holds, periodsOn, splitByDay } from '../../src/catalogue/times/dayPeriods'
import { minuteOfDay } from '../../src/foundation/values/days'
import { toggled } from '../../src/foundation/values/lists'
import { calculateDistanceInMeters } from '../../src/foundation/values/measures'
import { body, signedIn, storeOf, type Family } from '../family'

const store: Family = (app, site) => {
  /** Outlets of the customer's sites. Somebody who has joined none yet may look around everywhere. */
  app.get('/store/listV2', (c) => {
    // Reads the account without demanding one, so people who haven't signed in get the full list
    // like those without buildings.
    const joined = c.get('account')?.buildings ?? []
    const isNear = (id: number) => joined.length === 0 || joined.includes(id)
    // An outlet that names no building is never listed, even for people who may look around
    // everywhere, since some() on an empty list is false.
    return c.json(site.stores.filter(({ buildingIdList }) => buildingIdList.some(isNear)))
  })
  app.post('/store/retrieve', async (c) =>
    c.json(storeOf(site, (await body<{ storeId: number }>(c)).storeId)),
  )
  app.get('/store/getFavourites', (c) => c.json(signedIn(c).favouriteStores))
  app.post('/store/updateFavourite', async (c) => {
    const { storeId, favourite = false } = await body<{ storeId: number; favourite: boolean }>(c)
    const account = signedIn(c)
    account.favouriteStores = toggled(account.favouriteStores, storeOf(site, storeId).id, favourite)
    return c.json({ success: true })
  })

  app.post('/store/status', async (c) => {
    const { storeId } = await body<{ storeId: number }>(c)
    const { comingSoon = false, live, openingPeriods = [] } = storeOf(site, storeId)
    const now = new Date()
    const today = periodsOn(splitByDay(openingPeriods), now)
    // A store that isn't live is closed whatever its hours, and so is one with no period for
    // today.
    const open = live && today.some((period) => holds(period, minuteOfDay(now)))
    return c.json({ open, comingSoon, online: true })
  })
  app.post('/store/travelStatus', async (c) => {
    const { storeId, latitude = 0, longitude = 0 } = await body<Record<string, number>>(c)
    const found = storeOf(site, storeId)
    // The function takes both latitudes first and then both longitudes; pairing them by place
    // would give a wrong distance without any error.
    const distance = calculateDistanceInMeters(latitude, found.latitude, longitude, found.longitude)
    // Times assume 1.4 metres a second on foot and 8 by car: 1,400 metres make 1,000 seconds of
    // walking or 175 of driving.
    return c.json({
      distanceInMeters: Math.round(distance),
      walkingTimeInSeconds: Math.round(distance / 1.4),
      drivingTimeInSeconds: Math.round(distance / 8),
    })
  })
  app.get('/store/waypoints', (c) => {
    const { name, addressLine1 } = storeOf(site, c.req.query('storeId'))
    return c.json({
      steps: [
        { instruction: 'Go in through the main entrance', description: 'The reception is on your left.' },
        { instruction: `Follow the signs to ${name}`, description: addressLine1 },
      ],
    })
  })
  app.post('/mealPlan/list', (c) => c.json(site.mealPlans))
}

export default store
