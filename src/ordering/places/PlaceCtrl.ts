import { shallowReactive } from 'vue'
import { ORDER_STYLE, ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { NO_COLLECTION_POINT, OWN_COUNTER } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import { LockerCtrl } from '../lockers/LockerCtrl'
import type { OrderDraft } from '../request/orderDraft'
import { goesToAddress } from '../request/orderKind'
import { DeliveryAddressCtrl } from './DeliveryAddressCtrl'
import { addressPlace } from './offeredPlaces'
import { lastPlaceKey, CollectionPointCtrl, type CollectionPointScreen } from './CollectionPointCtrl'
import { isPointShown } from './pointRules'
import { TableCtrl } from './TableCtrl'
import { DirectionsCtrl } from './DirectionsCtrl'

/** The screen on which an order is put together. */
interface PlaceScreen extends CollectionPointScreen {
  readonly order: CollectionPointScreen['order'] & Pick<OrderDraft, 'time'>
  /** The id of the place to which the order goes where nobody has chosen one. Missing: the last one at this store. */
  readonly usualPlace?: string
  /** The id of the room for which an event was planned. */
  readonly plannedRoom?: string
  /** The customer is at the place already, and has scanned its code: they want to eat now. */
  onArrival(): void
}

/** The longest that people wait for lockers at stores that have nothing else, in milliseconds. */
const PATIENCE = 5_000

/** Where an order goes: to a collection point, a locker, an address or a table. */
export class PlaceCtrl {
  readonly state = shallowReactive({ isOpen: false })
  readonly address: DeliveryAddressCtrl
  readonly lockers: LockerCtrl
  readonly point: CollectionPointCtrl
  readonly table: TableCtrl
  readonly directions: DirectionsCtrl

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: PlaceScreen,
  ) {
    this.address = new DeliveryAddressCtrl(use, life, screen)
    this.lockers = new LockerCtrl(use, life, screen)
    this.point = new CollectionPointCtrl(use, life, screen, this.address)
    this.table = new TableCtrl(use, life, screen)
    this.directions = new DirectionsCtrl(use, life, screen.store, () => this.point.point)
  }

  /** Chooses what nobody has to be asked for. */
  async open(): Promise<void> {
    const { order, store } = this.screen
    const { cart, menuPlaces } = this.use
    this.table.open()
    if (store.preDecidedCollectionPoint)
      void menuPlaces.fetchMenuSubcategoryCollectionPoints(store.id).catch(() => {})
    const lockers = this.point.loadLockers()
    const isKnown = store.onlyLockers ? settledWithin(PATIENCE, lockers) : lockers.catch(() => {})
    const [usual] = await Promise.all([this.usualPlace(), this.address.load(), store.onlyLockers && isKnown])
    if (this.life.ended) return
    if (this.isScanned) {
      order.style = this.table.scanned ? ORDER_STYLE.eatIn : ORDER_STYLE.takeaway
      // An order that is changed has a time already.
      if (this.table.scanned || !cart.state.editOrderDetails) this.screen.onArrival()
    }
    const { added, wished } = this.address
    // Robots stop at an address as at any other place.
    if (wished && this.point.adds && (added || !cart.state.wishes.place))
      cart.wish({ place: addressPlace(wished).id })
    this.point.open(usual)
    this.state.isOpen = true
  }

  /** Whether the code of the place was scanned: nobody is asked how they want the order, either. */
  get isScanned(): boolean {
    return this.table.scanned !== null || this.point.isScanned
  }

  /** What the customer still has to choose. */
  get missing(): 'address' | 'point' | 'table' | null {
    const { address, point, table } = this
    const { order, store } = this.screen
    if (address.isNeeded && !address.isChosen) return 'address'
    if (table.isNeeded) return order.place.table ? null : 'table'
    const isAtDoor = order.style === ORDER_STYLE.delivery && store.deliveryAddressChoice === 1
    return point.canChange && !point.chosen && !isAtDoor ? 'point' : null
  }

  get showsPoint(): boolean {
    const { order, store } = this.screen
    const { adds, isSpecial, places } = this.point
    if (!places.length) return adds
    // What is brought to an address doesn't wait at the outlet's counter.
    const isAtCounter = places.length === 1 && places[0]!.id === OWN_COUNTER
    if (isAtCounter && goesToAddress(store, order)) return false
    return isPointShown(store, order, places.length, isSpecial)
  }

  /** An event may be held anywhere: only what was said of this one counts. */
  private async usualPlace(): Promise<string> {
    const { chosenPlace, storage } = this.use
    const { order, plannedRoom, store, usualPlace } = this.screen
    if (usualPlace !== undefined) return usualPlace
    if (order.orderType === ORDER_TYPE.hospitality) {
      const { meetingRoomId } = chosenPlace.state
      return meetingRoomId === NO_COLLECTION_POINT ? (plannedRoom ?? '') : meetingRoomId
    }
    const last = await storage.getCustomData<number | string>(lastPlaceKey(store.id)).catch(() => null)
    return String(last ?? '')
  }
}
