import { Busy } from '../../foundation/screens/Busy'
import type { Services } from '../../foundation/services'
import { kioskItems, sideMenuItems, type SideMenuItem } from './sideMenuItems'

type MenuEntry = Pick<SideMenuItem, 'title' | 'state' | 'icon'> & { emoji?: string }

export class SideMenuCtrl {
  readonly busy = new Busy()

  constructor(private readonly use: Services) {}

  get isGuest(): boolean {
    return this.use.session.state.anonymousLogin
  }

  get isKiosk(): boolean {
    return this.use.session.state.isKioskTablet
  }

  /** The headline of the entry that leads to the profile. */
  get name(): string {
    const isJapanese = this.use.texts.state.language === 'ja'
    if (this.isKiosk) return isJapanese ? '' : this.use.texts.t('KIOSK_CONFIGURATION')
    const { firstName = '', lastName = '' } = this.use.customer.load() ?? {}
    const names = [firstName, lastName]
    return (isJapanese ? names.toReversed() : names).join(' ').trim()
  }

  get pictureUrl(): string {
    return this.use.customer.load()?.pictureUrl ?? ''
  }

  /** Whether guests can register. Where nothing can be ordered, a site may not want them to. */
  get offersRegistration(): boolean {
    const { buildings, stores } = this.use
    const canOrder = stores.getStores().some((store) => !store.hasViewOnly)
    return this.isKiosk || canOrder || !buildings.getCurrentBuilding().hideGuestRegistration
  }

  get entries(): readonly MenuEntry[] {
    if (this.isKiosk) return this.isGuest ? [] : kioskItems(this.use.platform.bluetooth.available)
    const { buildings, stores, subscriptions } = this.use
    const building = buildings.getCurrentBuilding()
    const items = sideMenuItems(building, stores.getStores(), subscriptions.buildingHasSubscriptions())
    if (!this.isGuest) return items
    return items
      .filter(({ anonymous }) => anonymous || building.allowMobileGuestOrder)
      .map(({ title, state, icon }) => ({ title, state, icon }))
  }

  register(): void {
    void (this.isKiosk ? this.use.frame.goToState('app.register') : this.use.frame.continueToLogin())
  }

  logout(): Promise<void> {
    return this.busy.run(() => this.use.frame.logout())
  }
}
