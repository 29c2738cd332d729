import { MemoryCloud } from '../../src/platform/cloud/memory'
import { accounts } from './accounts'
import { buildingRoles, buildings } from './buildings'
import { Codes } from './codes'
import { menus } from './menus'
import { nutrition } from './nutrition'
import { partner } from './partner'
import { Sessions } from './sessions'
import { stores } from './stores'
import { texts } from './texts'

/** Everything that one demonstration site knows. Each call makes a fresh one, as it is before anybody has used it. */
export function createSite(now = new Date()) {
  const cloud = new MemoryCloud()
  return {
    cloud,
    /** The oldest build that may still be used, and the newest one. */
    versions: { oldest: '2.0.0', latest: '2.35.20' },
    partner: partner(),
    texts,
    buildings: buildings(),
    buildingRoles: buildingRoles(),
    stores: stores(now),
    menus: menus(now),
    nutrition: nutrition(),
    accounts: accounts(now),
    sessions: new Sessions(cloud),
    codes: new Codes(),
    ageConsents: [] as object[],
    /** The action records that the app has sent, the oldest first. */
    actions: [] as object[],
  }
}

export type Site = ReturnType<typeof createSite>
