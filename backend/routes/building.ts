/*
 * Finds buildings, moves customers in and out of them, and keeps their role in each. Two things
 * change together: `customer.building` is where the customer is now, and `account.buildings` lists
 * all that were joined. checkIn is the way in for both routes that set a building, and leaving one
 * updates the same two fields. Roles are stored by building id and don't depend on having joined.
 */
import { toggled } from '../../src/foundation/values/lists'
import { body, refuse, signedIn, type Family } from '../family'
import type { Account } from '../site/accounts'
import type { BuildingRecord } from '../site/buildings'

/**
 * Buildings with this visibility are kept out of the nearby answer and the check-in codes. The
 * searches by name, location, code and id still find them.
 */
const LOCKED = 2

const building: Family = (app, site) => {
  // Ids come from JSON or from a record, so they are turned into numbers first. A missing one
  // becomes NaN, which equals no id, and ends in the 404.
  const buildingOf = (id: unknown) =>
    site.buildings.find((one) => one.id === Number(id)) ?? refuse(404, 'No such site')

  // The Set keeps a building from being listed twice. Joining again leaves its place in the list
  // as it was and just makes it the current one.
  function checkIn(account: Account, found: BuildingRecord): BuildingRecord {
    account.customer.building = found.id
    account.buildings = [...new Set([...account.buildings, found.id])]
    return found
  }

  /** The buildings that the customer has joined. */
  app.get('/building/list', (c) => {
    const { buildings } = signedIn(c)
    return c.json(site.buildings.filter(({ id }) => buildings.includes(id)))
  })
  app.get('/building/getLastBuilding', (c) => c.json(buildingOf(signedIn(c).customer.building)))
  // Takes the closest building that isn't locked, or an empty object if there is none.
  app.get('/building/getNearbyBuilding', (c) =>
    c.json(
      nearest(site.buildings, Number(c.req.query('latitude')), Number(c.req.query('longitude'))).find(
        (one) => one.searchVisibility !== LOCKED,
      ) ?? {},
    ),
  )
  app.get('/building/getCheckInCodes', (c) =>
    c.json(site.buildings.filter((one) => one.searchVisibility !== LOCKED).map(({ qrCode }) => qrCode)),
  )

  app.post('/building/findBuildingsById', async (c) =>
    c.json(buildingOf((await body<{ buildingId: number }>(c)).buildingId)),
  )
  app.post('/building/listBuildingsByName', async (c) => {
    const { buildingName = '' } = await body<{ buildingName: string }>(c)
    // A blank name must find nothing. The filter checks `wanted` first, because every name
    // includes the empty string and the whole list would come back.
    const wanted = buildingName.trim().toLowerCase()
    return c.json(
      site.buildings.filter(
        ({ name, qrCode }) => wanted && (name.toLowerCase().includes(wanted) || qrCode === wanted),
      ),
    )
  })
  app.post('/building/listBuildingsByLocation', async (c) => {
    const { latitude = 0, longitude = 0 } = await body<{ latitude: number; longitude: number }>(c)
    // All buildings are returned, the closest first; there is no limit on the distance.
    return c.json(nearest(site.buildings, latitude, longitude))
  })
  /** Finds a building by the code on its door, or by its id. */
  app.post('/building/find', async (c) => {
    const { qrCode, buildingId } = await body<{ qrCode: string; buildingId: number }>(c)
    // A code, when sent, decides alone; the id is looked at only without one.
    const found = site.buildings.find((one) =>
      qrCode ? one.qrCode === qrCode : one.id === Number(buildingId),
    )
    // An unknown building is no error here: the answer has the id -1 and both flags false.
    const { id = -1, verificationNeeded = false, guestOnly = false } = found ?? {}
    return c.json({ buildingId: id, verificationNeeded, guestOnly })
  })

  app.post('/building/set', async (c) => {
    // `buildingId` goes before `storeId`. With an outlet alone, the customer joins the first
    // building in that outlet's list; with neither, the request is refused.
    const { buildingId, storeId } = await body<{ buildingId: number; storeId: number }>(c)
    const store = site.stores.find(({ id }) => id === Number(storeId))
    return c.json(checkIn(signedIn(c), buildingOf(buildingId ?? store?.buildingIdList[0])))
  })
  app.post('/building/setByStoreSlug', async (c) => {
    const { slug } = await body<{ slug: string }>(c)
    const store = site.stores.find((one) => one.slug === slug) ?? refuse(404, 'No such outlet')
    // The spread makes a copy, so `storeId` goes into the answer and not into the site's building
    // record.
    return c.json({ ...checkIn(signedIn(c), buildingOf(store.buildingIdList[0])), storeId: store.id })
  })
  /** Leaves a building. The answer is the one that the customer is in afterwards, if any. */
  app.post('/building/unset', async (c) => {
    const { buildingId } = await body<{ buildingId: number }>(c)
    const account = signedIn(c)
    account.buildings = toggled(account.buildings, Number(buildingId), false)
    // The first building still joined becomes the current one: with 3 and 5 joined, leaving 3
    // moves the customer to 5. With none left, the value is 0.
    account.customer.building = account.buildings[0] ?? 0
    return c.json(site.buildings.find(({ id }) => id === account.customer.building) ?? {})
  })

  app.post('/building/listBuildingRoles', async (c) => {
    const { buildingId } = await body<{ buildingId: number }>(c)
    // A building without roles gives an empty list.
    return c.json(site.buildingRoles[Number(buildingId)] ?? [])
  })
  /** The customer's role. Somebody who hasn't chosen yet is refused. */
  app.post('/building/getBuildingRole', async (c) => {
    const { buildingId } = await body<{ buildingId: number }>(c)
    const id = signedIn(c).buildingRoles[Number(buildingId)]
    // Role 0 is a real choice, so the test is for a missing value and not for a falsy one.
    return c.json({ id: id ?? refuse(404, 'No role in this building yet') })
  })
  app.post('/building/setBuildingRole', async (c) => {
    const { buildingId, buildingRoleId } = await body<{ buildingId: number; buildingRoleId: number }>(c)
    // The role is looked for among those of this building only. The stored id matters for prices:
    // priceBasket passes it to kitchenOf as the place in a level's price groups.
    const role = site.buildingRoles[Number(buildingId)]?.find(({ id }) => id === Number(buildingRoleId))
    signedIn(c).buildingRoles[Number(buildingId)] = role?.id ?? refuse(404, 'No such role')
    return c.json({ success: true })
  })
}

function nearest(buildings: BuildingRecord[], latitude: number, longitude: number): BuildingRecord[] {
  // Degrees of longitude get narrower away from the equator, so they are scaled by the cosine of
  // the latitude. At 60 degrees it is 0.5, and 0.02 degrees east count like 0.01 north. The result
  // is in degrees and serves for comparing only.
  const distance = (one: BuildingRecord) =>
    Math.hypot(
      one.topLeftLatitude - latitude,
      (one.topLeftLongitude - longitude) * Math.cos((latitude * Math.PI) / 180),
    )
  // toSorted returns a new array; sorting in place would reorder the site's own buildings.
  return buildings.toSorted((a, b) => distance(a) - distance(b))
}

export default building
