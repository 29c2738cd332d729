/*
 * Loads the announcements of the current building for a screen that shows them by category. The
 * query in categories calls load(), which falls back on the announcements kept from an earlier
 * fetch. If the screen was entered for one announcement, load() also opens it, and the screen goes
 * back afterwards.
 */
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { Announcement, AnnouncementCategory } from '../AnnouncementsService'
import { Categories, noneIfNull } from '../categories/Categories'
import { announcementOf, openAnnouncement } from './openNews'

/** All announcements of the site. */
export class AnnouncementsCtrl {
  readonly categories: Categories<AnnouncementCategory>

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.announcements'>,
  ) {
    use.actions.record('access page', { page: 'Announcements' })
    screen.onBack(() => this.back())
    this.categories = new Categories(use, screen, () => this.load())
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  announcementDetails(announcement: Announcement): Promise<void> {
    return openAnnouncement(this.use, this.screen.life, announcement)
  }

  private async load(): Promise<readonly AnnouncementCategory[]> {
    const { announcements, buildings } = this.use
    const buildingId = buildings.getBuildingId()
    if (!buildingId) return []
    // Old news is better than none.
    const categories = await announcements
      .fetchBuildingAnnouncements()
      .catch((refusal: unknown) => announcements.state.byBuilding[buildingId] ?? noneIfNull(refusal))
    const wanted = announcementOf(categories, this.screen.params.announcementId ?? 0)
    // Not awaited, so the list is returned while the announcement is still open.
    if (wanted && !this.screen.life.ended) void this.openWanted(wanted)
    return categories
  }

  /** People who came for one announcement go back once they have read it. */
  private async openWanted(announcement: Announcement): Promise<void> {
    await this.announcementDetails(announcement)
    // An announcement may be a mere link that leads to another screen. Going back then as well
    // would undo that step.
    if (!this.screen.life.ended && !this.use.navigation.isLeaving) this.back()
  }
}
