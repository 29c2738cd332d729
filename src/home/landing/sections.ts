import type { Building } from '../../buildings/building'
import type { TextKey } from '../../foundation/texts/keys'
import type { StoreKinds } from './storeKindsOf'

/** The facts that decide which parts the landing screen of a site has. */
export interface SectionSite {
  building: Partial<Building>
  kinds: StoreKinds
  isGuest: boolean
}

/** What there is to show. Null: not known yet. */
export interface SectionAnswers {
  mayOrder: boolean
  hasMoney: boolean | null
  hasWaitTimes: boolean
  hasNews: boolean | null
}

export interface Section {
  id: number
  /** Names it in the list where people arrange the sections. */
  name: TextKey
  /** Customers of this site can arrange it. */
  applies: (site: SectionSite) => boolean
  /** Whether the section has something to show now. Null: not known yet. */
  shows: (site: SectionSite, answers: SectionAnswers) => boolean | null
}

const isFlagged =
  (flag: 'showServicesSection' | 'showAppFeedbackSection' | 'showConciergeSection' | 'showWaitTimeSection') =>
  ({ building }: SectionSite): boolean =>
    !!building[flag]

const takesOrders = ({ building, kinds }: SectionSite): boolean =>
  !building.hasViewOnly && kinds.hasAtLeastOneOrderStore

const [services, feedback, concierge, waitTime] = [
  isFlagged('showServicesSection'),
  isFlagged('showAppFeedbackSection'),
  isFlagged('showConciergeSection'),
  isFlagged('showWaitTimeSection'),
]

/** The sections, in the order for those who haven't arranged them. */
export const sections: readonly Section[] = [
  {
    id: 1,
    name: 'REORDER',
    applies: (site) => !site.isGuest && takesOrders(site),
    shows: (site, { mayOrder }) => mayOrder && takesOrders(site),
  },
  {
    id: 2,
    name: 'WALLET',
    applies: ({ building, kinds }) => !building.hasViewOnly && !kinds.allStoresAreViewOnly,
    shows: (_site, { hasMoney }) => hasMoney,
  },
  {
    id: 3,
    name: 'WAIT_TIME',
    applies: waitTime,
    shows: (site, { hasWaitTimes }) => waitTime(site) && hasWaitTimes,
  },
  { id: 4, name: 'SERVICES', applies: services, shows: services },
  {
    id: 5,
    name: 'NEWS_AND_PROMOS',
    applies: () => true,
    // The message stands below the news, and would be pushed down by what comes later.
    shows: ({ building }, { hasNews }) => (hasNews === null ? null : !!building.homeMessage || hasNews),
  },
  { id: 6, name: 'FEEDBACK', applies: feedback, shows: feedback },
  { id: 7, name: 'CONCIERGE', applies: concierge, shows: concierge },
]
