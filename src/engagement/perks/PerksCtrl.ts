/*
 * Records the visit to the perks page, has the perk categories loaded through Categories, and
 * opens a sheet for a single perk.
 */
import { openLate } from '../../foundation/screens/fetchLate'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { Categories, noneIfNull } from '../categories/Categories'
import type { Perk, PerkCategory } from '../PerksService'

/** What sponsors offer to employees. */
export class PerksCtrl {
  readonly categories: Categories<PerkCategory>

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.perks'>,
  ) {
    use.actions.record('access page', { page: 'Perks' })
    screen.onBack(() => use.navigation.backOrHome())
    this.categories = new Categories(use, screen, () => use.perks.getBuildingPerks().catch(noneIfNull))
  }

  async perkDetails(perk: Perk): Promise<void> {
    // The sheet's code is imported when a perk is opened, so the page itself loads without it.
    await openLate(this.use, this.screen.life, () => import('./PerkSheet.vue'), { perk })
  }
}
