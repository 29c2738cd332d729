import { computed, shallowReactive, shallowRef, watch } from 'vue'
import type { Store } from '../../../catalogue/records/store'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import { REORDER_DISABLED_BUILDINGS } from '../../../foundation/settings/clients/buildings'
import { knowsChoices } from '../../../customisation/knowsChoices'
import { ExpressTaps } from '../../../expressCheckout/ExpressTaps'
import { askForMenus, menuStateOf } from '../../../placedOrders/dishMenus'
import { reorderedLines } from '../../../ordering/cart/reorderedLines'
import { ordersForCards, titleLine } from '../../../orders/history/orderCards'
import { MOST_DISHES, popularDishes, type PopularDish } from '../../../orders/history/popularDishes'
import { contentOf, type RecentOrder } from '../../../orders/history/recentOrders'
import { keepPlaces } from '../keepPlaces'

/** An order or a popular dish, and what its card shows. */
export interface OrderCard {
  id: string
  order: RecentOrder | PopularDish
  store: Store
  /**
   * Name of the order; empty while the menu of its store is on its way; null where nothing of it is on the menu any
   * more.
   */
  name: string | null
  /** Further lines of the order. */
  more: number
  picture: { picture: string; fallback: string }
  /** Picks the colour behind the picture. */
  of: number
  isFavourite: boolean
  /** True: some dishes of the order are there today. */
  canBeHad: boolean
  /** True: site and store let people order it again. */
  canReorder: boolean
}

interface Choice {
  /** True: people who have never ordered see what others like. */
  offersDishes?: boolean
  /** The recent orders that have cards; missing: all. */
  wants?: (order: RecentOrder) => boolean
}

/** Milliseconds that the cards wait for the hearts, which put some of them first. */
const PATIENCE = 3_000

/** Cards for recent orders, which one tap orders again. */
export class OrderCardsCtrl {
  /** The cards and their places are decided once. `shown`: null until then. */
  private readonly state = shallowReactive({
    shown: null as readonly string[] | null,
    dishes: [] as readonly PopularDish[],
  })
  readonly ordering: ExpressTaps<string>

  private readonly orders = computed(() => {
    const { wants = () => true } = this.choice
    return ordersForCards(this.use.orders.getLastFewOrders().filter(wants), (id) => this.storeOf(id))
  })

  private readonly shown = computed(() =>
    keepPlaces<RecentOrder | PopularDish>(
      this.state.shown,
      [...this.orders.value, ...this.state.dishes],
      idOf,
    ),
  )

  private readonly made = computed(() => this.shown.value.flatMap((order) => this.cardOf(order) ?? []))

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly choice: Choice = { offersDishes: true },
  ) {
    const { orders, platform, stores } = use
    this.ordering = new ExpressTaps(use, life)
    const isLate = shallowRef(false)
    life.after(PATIENCE, () => (isLate.value = true))
    const areHeartsKnown = () => orders.state.areFavouritesKnown || isLate.value
    const isKnown = () => orders.state.isKnown && areHeartsKnown() && stores.getStores().length > 0
    const start = (known: boolean) => known && !this.isDecided && void this.decide()
    life.onEnd(watch(isKnown, start, { immediate: true }))
    const ask = (online: boolean) => online && !orders.state.isKnown && orders.lastTenOrders().catch(() => {})
    life.onEnd(platform.network.onChange(ask))
  }

  get isDecided(): boolean {
    return this.state.shown !== null
  }

  get cards(): readonly OrderCard[] {
    return this.made.value
  }

  /** Whether neither orders nor menus could be had. Without a menu, the cards can't name their dishes. */
  get isLost(): boolean {
    if (this.use.orders.state.areLost) return true
    const stores = this.shown.value.length
      ? this.shown.value.map(({ storeId }) => storeId)
      : this.collecting().map(({ id }) => id)
    const isMissing = (id: number) => menuStateOf(this.use, id) === 'missing'
    return this.isDecided && stores.length > 0 && stores.every(isMissing)
  }

  /** Asks again for what is lost. */
  async tryAgain(): Promise<void> {
    const { orders } = this.use
    if (orders.state.areLost) await orders.lastTenOrders().catch(() => {})
    else await this.decide()
  }

  /** Decides which cards show. The menus of these orders are loaded before all others. */
  async decide(): Promise<void> {
    const usual = this.orders.value.filter((order) => !this.hasLeftMenu(order))
    askForMenus(
      this.use,
      usual.map(({ storeId }) => storeId),
    )
    if (!usual.length && this.choice.offersDishes) this.state.dishes = await this.findPopularDishes()
    this.state.shown = [...usual, ...this.state.dishes].map(idOf)
  }

  get canReorder(): boolean {
    return !REORDER_DISABLED_BUILDINGS.includes(this.use.buildings.getBuildingId() ?? 0)
  }

  /** Orders again what the card shows. People are told if it can't be had. */
  async order({ canReorder, id, order }: OrderCard): Promise<void> {
    const { actions, buildings } = this.use
    const [line] = order.lines
    const menuItemLevelId = order.id ? 0 : line?.menuItemLevelId
    actions.record('click reorder', { type: order.id ? 0 : 1, order: order.id, menuItemLevelId })
    if (canReorder) await this.ordering.order(order, id)
    else if (this.canReorder) actions.record('reorder disabled for order', { order: order.id }, true)
    else actions.record('reorder disabled', { building: buildings.getBuildingId() }, true)
  }

  /** Marks the order or the dish as a favourite, or no longer as one. */
  async mark({ order }: OrderCard): Promise<void> {
    const { favouriteItems, orders } = this.use
    if ('menuItemId' in order) {
      await favouriteItems.updateMenuItemFavourite(order.menuItemId)
    } else {
      await orders.toggleFavouriteOrder(order.id)
      // The backend may list other orders now. The heart doesn't wait for them.
      orders.lastTenOrders().catch(() => {})
    }
  }

  private cardOf(order: RecentOrder | PopularDish): OrderCard | null {
    const { favouriteItems, menuDisplay, orders } = this.use
    const store = this.storeOf(order.storeId)
    if (!store) return null
    const menu = orders.menuOf(store.id)
    const { line, more } = titleLine(order, (one) => menu.of(one) !== null)
    const item = menu.of(line)?.item ?? null
    const isComing = menuStateOf(this.use, store.id) === 'coming'
    // A tap asks again for choices that couldn't be had.
    const isUnclear = isComing || (!!item && !knowsChoices(this.use, item))
    const canBeHad = isUnclear || reorderedLines(order.lines, menu).lines.length > 0
    const isFavourite =
      'menuItemId' in order ? favouriteItems.isMenuItemFavourite(order.menuItemId) : order.isFavourite
    return {
      id: idOf(order),
      order,
      store,
      name: item?.name ?? (isComing ? '' : null),
      more,
      picture: menuDisplay.pictureOf(item),
      of: item?.id ?? 0,
      isFavourite,
      canBeHad,
      canReorder: this.canReorder && (!('canReorder' in order) || order.canReorder),
    }
  }

  /** Whether nothing of the order is on the menu any more. Its card couldn't even name a dish. */
  private hasLeftMenu({ lines, storeId }: RecentOrder): boolean {
    const menu = this.use.orders.menuOf(storeId)
    return menuStateOf(this.use, storeId) === 'there' && !lines.some((line) => menu.of(line))
  }

  /** Looks through one menu after the other, until there are enough dishes. */
  private async findPopularDishes(): Promise<readonly PopularDish[]> {
    const { menus, modifiers } = this.use
    const stores = []
    let dishes: readonly PopularDish[] = []
    for (const store of this.collecting()) {
      if (menuStateOf(this.use, store.id) !== 'there') await menus.whenThere(store.id)
      if (this.life.ended) return []
      stores.push({
        store,
        menu: menus.getStoreMenu(store.id),
        groups: modifiers.getModifierGroups(store.id),
      })
      dishes = popularDishes(stores)
      if (dishes.length === MOST_DISHES) break
    }
    return dishes
  }

  private collecting(): Store[] {
    return this.use.stores.getStores().filter(({ hasOfficeCollection }) => hasOfficeCollection)
  }

  private storeOf(id: number): Store | undefined {
    return this.use.stores.getStores().find((store) => store.id === id)
  }
}

/** Equal orders share an id, so that their card stays when another one of them becomes the favourite. */
const idOf = (order: RecentOrder | PopularDish): string =>
  'menuItemId' in order ? `dish-${order.menuItemId}` : contentOf(order)
