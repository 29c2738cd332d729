import { shallowReactive } from 'vue'
import { MenuView, type MenuQuestion } from '../catalogue/menu/menuView'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import { normaliseStore } from '../catalogue/stores/normaliseStore'
import type { Screen } from '../foundation/screens/screen'
import type { Services } from '../foundation/services'
import { capitalizeFirstLetter } from '../foundation/values/text'
import { StoreCartCtrl } from './cart/StoreCartCtrl'
import { DaysCtrl } from './days/DaysCtrl'
import { FiltersCtrl } from './filters/FiltersCtrl'
import { backFromStore } from './head/backFromStore'
import { DishTaps } from './items/DishTaps'
import { FreshMenu } from './menu/FreshMenu'
import { PartsCtrl } from './parts/PartsCtrl'

/** What one store sells on a day, and the way from there to the basket. */
export class StoreCtrl {
  readonly state = shallowReactive({ now: new Date() })
  readonly orderType: number
  readonly view: MenuView
  readonly menu: FreshMenu
  readonly days: DaysCtrl
  readonly parts: PartsCtrl
  readonly filters: FiltersCtrl
  readonly dishes: DishTaps
  readonly cart: StoreCartCtrl
  private readonly storeId: number

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.store'>,
  ) {
    const { life, params } = screen
    this.storeId = Number(params.storeId)
    this.orderType = use.orderType.getOrderType()
    this.view = new MenuView(use, questionOf(use, this))
    this.menu = new FreshMenu(use, life, this.storeId)
    this.days = new DaysCtrl(use, life, this)
    this.parts = new PartsCtrl(this)
    this.filters = new FiltersCtrl(use, life, this)
    this.dishes = new DishTaps(use)
    this.cart = new StoreCartCtrl(use, screen, this)
    screen.onBack(() => this.back())
    if (use.stores.getStore(this.storeId)) this.open()
    else void this.turnAway()
  }

  get store() {
    return this.use.stores.getStore(this.storeId) ?? noStore
  }

  /** How long an order takes, or that nobody is there. */
  get wait(): string {
    const { stores, texts } = this.use
    const slot = stores.getAvgTime(this.store)
    if (!slot || this.orderType === ORDER_TYPE.hospitality) return ''
    const { isOpen } = stores.storeOpenDetails(
      stores.getOpeningHoursStructure(this.store),
      this.store.buildingId,
    )
    return isOpen ? texts.lookUp(slot.translation, { number: slot.time }) : texts.t('CLOSED')
  }

  back(): void {
    void this.use.navigation.go(backFromStore(this.use.stores.getStores(), this.orderType))
  }

  goToStoreInfo(): void {
    void this.use.navigation.go('app.store-info', { storeId: this.storeId })
  }

  private open(): void {
    const { actions, menus } = this.use
    actions.record('access page', { page: 'Store View', storeId: this.storeId, orderType: this.orderType })
    menus.setOrderPlatform()
    this.screen.life.every(15_000, () => (this.state.now = new Date()))
    void this.menu.start()
    void this.cart.start()
  }

  private async turnAway(): Promise<void> {
    const { navigation, notices, texts } = this.use
    await notices.alert(
      'This store is currently inactive. Please try a different store.',
      capitalizeFirstLetter(texts.t('ERROR')),
    )
    if (!this.screen.life.ended) await navigation.go('app.before-home', {}, { replace: true })
  }
}

const noStore = normaliseStore({}, 0)

/** Whatever changes on the screen or in the app changes the answer. */
function questionOf({ chosenPlace, subcategoryLimits }: Services, ctrl: StoreCtrl): MenuQuestion {
  return {
    get store() {
      return ctrl.store
    },
    get now() {
      return ctrl.state.now
    },
    get date() {
      return ctrl.days.state.chosen
    },
    get search() {
      return ctrl.filters.state.search
    },
    get meetingRoomId() {
      return chosenPlace.state.meetingRoomId
    },
    orderType: ctrl.orderType,
    isUsedUp: ({ id, maxNumberItemsAllowedPerBasket: most }) =>
      most > 0 && subcategoryLimits.isSubcategoryMaxItemsReached(id, most),
  }
}
