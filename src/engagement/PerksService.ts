import { KeptAnswer } from '../foundation/http/KeptAnswer'
import type { Services } from '../foundation/services'
import { aText, each, listOrNothing, recordOf } from '../foundation/values/reader'
import { PERKS_BUILDING_ID } from '../foundation/settings/clients/buildings'

export interface PerkCategory {
  name: string
  perks: Perk[]
}

/** An offer of a sponsor to employees. */
export interface Perk {
  name: string
  description: string
  /** The short headline, such as what people save. */
  rewardDescription: string
  /** Below `<imgUrl>/perks/perk_image/`. */
  imageFilename: string
  /** Below `<imgUrl>/perks/perk_logo/`. */
  logoFilename: string
}

const perkReader = recordOf<Perk>(
  each(aText, 'name', 'description', 'rewardDescription', 'imageFilename', 'logoFilename'),
)
const categoriesReader = listOrNothing(
  recordOf<PerkCategory>({ name: aText, perks: listOrNothing(perkReader) }),
)

/** What sponsors offer, asked for once in a run. The perks of one building count for all. */
export class PerksService {
  private readonly categories = new KeptAnswer(() =>
    this.use.accountBackend.post('/perks/list', { buildingId: PERKS_BUILDING_ID }, categoriesReader),
  )

  constructor(private readonly use: Services) {}

  getBuildingPerks(): Promise<PerkCategory[]> {
    return this.categories.get()
  }
}
