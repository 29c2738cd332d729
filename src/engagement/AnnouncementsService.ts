import { shallowReactive } from 'vue'
import { applyDefaults, isFalse, type Defaults } from '../foundation/values/applyDefaults'
import type { Services } from '../foundation/services'
import { anId, aText, each, listOf, listOrNothing, recordOf } from '../foundation/values/reader'

export interface AnnouncementCategory {
  name: string
  announcements: Announcement[]
}

/** Pictures lie below `<imgUrl>/perks/perk_image/`. */
export interface Announcement {
  id: number
  name: string
  /** The short text on the card. */
  description: string
  /** The whole text: HTML or markdown, URL-encoded. If it is only a link, the card leads there. */
  announcementDescription?: string
  /** JSON: the parameters of the screen to which the link leads. */
  parameters?: string
  imageFilename?: string
  /** Picture on the card. */
  listImageFilename: string
  /** True: the card on the landing screen stays after it was closed. */
  featured: boolean
  retired: boolean
  /** Link and logo are for the landing screen's card. */
  link?: string
  logoFilename?: string
}

/** What is new in a version of the app. */
export interface UpdateAnnouncement {
  title: string
  description: string
  /** Below `<imgUrl>/announcements/<the partner's folder>/`. */
  imageFilename?: string
}

const defaults: Defaults<Announcement> = {
  listImageFilename: { missing: isFalse, value: ({ imageFilename }) => imageFilename ?? '' },
  featured: false,
  retired: false,
}

const categoriesReader = listOrNothing(
  recordOf<AnnouncementCategory>({
    name: aText,
    announcements: listOf(
      recordOf<Announcement>({
        id: anId,
        ...each(aText, 'name', 'description', 'announcementDescription?', 'parameters?', 'imageFilename?'),
        ...each(aText, 'listImageFilename', 'link?', 'logoFilename?'),
      }),
    ),
  }),
)

const updatesReader = listOf(
  recordOf<UpdateAnnouncement>(each(aText, 'title', 'description', 'imageFilename?')),
)

interface State {
  byBuilding: Readonly<Record<number, readonly AnnouncementCategory[]>>
  /** The ids of the news and promotion cards that the customer has closed on the landing screen. */
  closedCards: readonly string[]
}

/** The news of the people who run a building. */
export class AnnouncementsService {
  readonly state = shallowReactive<State>({ byBuilding: {}, closedCards: [] })

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => (this.state.closedCards = []))
  }

  /** Rejects when the customer is in no building, and with null when there is no news. */
  async fetchBuildingAnnouncements(): Promise<readonly AnnouncementCategory[]> {
    const { build, buildings, http } = this.use
    const buildingId = buildings.getBuildingId()
    if (!buildingId) return Promise.reject()
    const address = `${build.getCDNServerUrl()}/announcements/list`
    const categories = (await http.post(address, { buildingId }, categoriesReader)).map(complete)
    this.state.byBuilding = { ...this.state.byBuilding, [buildingId]: categories }
    return categories
  }

  /** What is new in this version of the app. Null: nothing. */
  async getUpdateAnnouncements(): Promise<UpdateAnnouncement | null> {
    const { build, http } = this.use
    const address = `${build.getCDNServerUrl()}/announcements/updateAnnouncement`
    const [first] = await http.get(address, updatesReader)
    return first ?? null
  }

  /** Resolves once the phone has stored it. */
  async closeNewsAndPromos(id: string): Promise<void> {
    this.state.closedCards = [...new Set([...this.state.closedCards, id])]
    await this.use.storage.setCustomData('closedNewsAndPromos', this.state.closedCards)
  }

  async fetchClosedNewsAndPromos(): Promise<readonly string[]> {
    const stored = await this.use.storage.getCustomData<string[]>('closedNewsAndPromos').catch(() => null)
    this.state.closedCards = listOf(aText).read(stored) ?? []
    return this.state.closedCards
  }
}

const complete = ({ announcements, ...category }: AnnouncementCategory): AnnouncementCategory => ({
  ...category,
  announcements: announcements.map((received) => applyDefaults(received, defaults)),
})
