import { KeptAnswer } from '../foundation/http/keptAnswer'
import { listOf } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import { PERKS_BUILDING_ID } from '../foundation/settings/clients/buildings'

type Uses = Pick<Services, 'accountBackend'>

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

/** Asked for once in a run. All buildings have the perks of one. */
export class PerksService {
  private readonly categories = new KeptAnswer(async () =>
    listOf(
      await this.use.accountBackend.post<PerkCategory[]>('/perks/list', { buildingId: PERKS_BUILDING_ID }),
    ),
  )

  constructor(private readonly use: Uses) {}

  getBuildingPerks(): Promise<PerkCategory[]> {
    return this.categories.get()
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly perks: PerksService
  }
}
