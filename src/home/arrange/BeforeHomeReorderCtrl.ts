/*
 * Lets customers rearrange the sections of the landing screen and keeps the result only when they
 * save. The stored order loads in the background and is combined with what this site offers; until
 * it arrives, the list is empty and moves do nothing. Moves replace the list in memory, and `save`
 * stores all of it, hidden sections included.
 */
import { shallowReactive } from 'vue'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import {
  withHidden,
  moveSection,
  storedSections,
  storeSections,
  type HomePageSection,
} from '../landing/sectionOrder'
import { storeKindsOf } from '../landing/storeKindsOf'

/** Puts the parts of the landing screen in the customer's own order. */
export class BeforeHomeReorderCtrl {
  private readonly state = shallowReactive({ all: [] as readonly HomePageSection[] })
  readonly saving = new Busy()

  constructor(
    private readonly use: Services,
    screen: Screen<'app.before-home-reorder'>,
  ) {
    use.actions.record('access page', { page: 'Before Home Reorder' })
    screen.onBack(() => this.back())
    void storedSections(use).then((stored) => (this.state.all = withHidden(stored, this.site)))
  }

  /** The sections that the site has. */
  get sections(): readonly HomePageSection[] {
    return this.state.all.filter(({ hidden }) => !hidden)
  }

  /** Moves a section between two places among those that show. */
  move(from: number, to: number): void {
    // Both places count only sections that show, so they are turned into ids for the full list.
    // With A, hidden B and C, moving 1 to 0 passes the ids of C and A.
    const [section, other] = [this.sections[from], this.sections[to]]
    if (section && other) this.state.all = moveSection(this.state.all, section.id, other.id)
  }

  async save(): Promise<void> {
    const { notices, texts } = this.use
    const isStored = await this.saving.run(() => storeSections(this.use, this.state.all))
    // A result that is neither true nor false brings no message.
    if (isStored) notices.toast(texts.t('REORDER_SAVED'))
    else if (isStored === false) notices.tellFailure('REORDER_CUSTOMER_HOME_PAGE')
  }

  back(): void {
    const { navigation } = this.use
    const from = navigation.previous?.name === 'app.before-home' ? 'app.before-home' : 'app.home'
    navigation.backTo(from)
  }

  private get site() {
    const { buildings, session, stores } = this.use
    return {
      building: buildings.getCurrentBuilding(),
      kinds: storeKindsOf(stores.getStores()),
      isGuest: session.state.anonymousLogin,
    }
  }
}
