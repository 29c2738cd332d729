import { shallowReactive, shallowRef } from 'vue'
import type { Services } from '../../foundation/services'
import type { DownloadState } from '../../foundation/settings/catalogue'
import { renew } from '../../foundation/values/copy'
import { whenIdle } from '../../foundation/whenIdle'
import { getDefaultDepositForMenuItem, getMinPriceForMenuItem } from '../items/cardFigures'
import { isMenuItemModifierGroupsLinked } from '../items/choiceGroups'
import type {
  MenuItem,
  MenuItemLevel,
  MenuItemModifierGroup,
  MenuSubcategory,
  StoreMenu,
} from '../records/menu'
import { menuWeeks, type MenuWeeks } from '../times/menuWeek'
import { ORDER_PLATFORM, type OrderPlatform } from '../times/orderPlatform'
import { getWeighedItemsSubcategory } from './buildMenu'
import { LoadedMenus, type Id } from './LoadedMenus'
import { MenuContexts } from './MenuContexts'
import { MenuDownloads, type RefreshResult } from './MenuDownloads'
import { homeOf, itemOfLevel, levelWithCode, subcategoriesOf, subcategoryWithCode } from './menuLookUps'

interface MenuState {
  orderPlatform: OrderPlatform
  /** Ids of the sizes that the customer ordered lately. */
  favouriteMenuItemLevelIds: readonly number[]
}

/** The menus of all stores: how far they have come, and everything on them by its id. */
export class MenuService {
  readonly state = shallowReactive<MenuState>({
    orderPlatform: ORDER_PLATFORM.phoneApp,
    favouriteMenuItemLevelIds: [],
  })
  private readonly contexts: MenuContexts
  /**
   * Menus and downloads, replaced as a whole when the app loads again: late answers to earlier questions then change
   * nothing.
   */
  private readonly latest

  constructor(private readonly use: Services) {
    this.contexts = new MenuContexts(use)
    this.latest = shallowRef(this.nothingLoaded())
    use.events.on('userLogOut', () => this.resetLoadedData())
    use.events.on('orderLeft', () => this.setOrderPlatform())
  }

  /**
   * Asks the backend for the menu of a store and its groups of modifiers. Never rejects: the states tell how it went.
   * After a failure, the next call waits a little before it asks.
   */
  download(storeId: number): Promise<void> {
    return this.downloads.download(storeId)
  }

  /** For people who wait for a menu: where the backend takes long, the one that the phone keeps will do until it answers. */
  whenThere(storeId: number): Promise<void> {
    return this.downloads.whenThere(storeId)
  }

  /** Takes what the phone keeps of a store's menu, where nothing newer is there. */
  takeKept(storeId: number): Promise<void> {
    return this.downloads.takeKept(storeId)
  }

  /** Rejects with "no store data" when nobody answers and no menu is stored. */
  refresh(storeId: number): Promise<RefreshResult> {
    return this.downloads.refresh(storeId)
  }

  /** False: the menu is at best the one that the phone keeps, and recipes may have changed since. */
  isFresh(storeId: number): boolean {
    return this.downloads.isFresh(storeId)
  }

  async retrieve(storeId: number): Promise<StoreMenu> {
    if (!this.menus.of(storeId)) await this.refresh(storeId)
    return this.getStoreMenu(storeId)
  }

  /** Builds a menu in a quiet moment after the start, so that nobody who looks at it later has to wait. */
  buildMenu(storeId: number): void {
    void this.use.loading.reached('open').then(() => whenIdle(() => this.menus.of(storeId)?.index))
  }

  resetLoadedData(): void {
    this.latest.value = this.nothingLoaded()
    this.state.favouriteMenuItemLevelIds = []
    this.use.menuPlaces.reset()
    this.use.liveMenus.stopAll()
  }

  getMenuDataLoadedForStore(storeId: number): DownloadState {
    return this.downloads.menuStates.stateOf(storeId)
  }

  /** Whether a store's menu couldn't be had a moment ago. */
  hasJustFailed(storeId: number): boolean {
    return this.downloads.menuStates.hasJustFailed(storeId)
  }

  setMenuDataLoadedForStore(storeId: number, state: DownloadState): void {
    this.downloads.menuStates.setState(storeId, state)
  }

  getModifierDataLoadedForStore(storeId: number): DownloadState {
    return this.downloads.modifierStates.stateOf(storeId)
  }

  setModifierDataLoadedForStore(storeId: number, state: DownloadState): void {
    this.downloads.modifierStates.setState(storeId, state)
  }

  /** A store's menu, empty until it is there. Nobody changes it: screens make their own records from it. */
  getStoreMenu(storeId: number): StoreMenu {
    return this.menus.of(storeId)?.menu ?? []
  }

  getMenusBuiltForStore(storeId: number): boolean {
    return this.getStoreMenu(storeId).length > 0
  }

  getStoreMenuSubcategories(storeId: number): number[] {
    return subcategoriesOf(this.getStoreMenu(storeId)).map(({ id }) => id)
  }

  getWeighedItemsSubcategory(storeId: number): MenuSubcategory {
    return getWeighedItemsSubcategory(this.getStoreMenu(storeId))
  }

  getMenuCategory = (id: Id) => this.menus.find('categories', id)
  getMenuSubcategory = (id: Id) => this.menus.find('subcategories', id)
  getMenuItem = (id: Id) => this.menus.find('items', id)
  getMenuItemLevel = (id: Id) => this.menus.find('levels', id)
  getMenuItemOfLevel = (levelId: Id) => this.getMenuItem(this.getMenuItemLevel(levelId)?.menuItemId)
  /** Items that have this level, on every day and in every part of the menu; none once it has left the menu. */
  getMenuItemsOfLevel = (levelId: Id): readonly MenuItem[] =>
    this.menus.holding('levels', levelId)?.itemsByLevel.get(Number(levelId)) ?? []

  isMenuItemLevelAvailable(id: Id): boolean {
    const level = this.getMenuItemLevel(id)
    return !!level && !level.hidden
  }

  isModifierAvailable(id: Id): boolean {
    const modifier = this.use.modifiers.getModifierById(Number(id))
    return !!modifier && !modifier.hidden
  }

  /** Whether the item that has this link can offer a choice there. */
  isMenuItemModifierGroupsLinked(link: MenuItemModifierGroup): boolean {
    return isMenuItemModifierGroupsLinked(
      this.use.modifiers.getModifierGroupByModifierGroupId(Number(link.modifierGroup?.id)),
    )
  }

  getStoreIdOfMenuSubcategory(subcategory: Pick<MenuSubcategory, 'menuCategoryId'> | null): number | null {
    return this.getMenuCategory(subcategory?.menuCategoryId)?.storeId ?? null
  }

  getStoreIdOfMenuItem(
    item: Pick<MenuItem, 'trueSubcategoryId' | 'menuSubcategoryId'> | null,
  ): number | null {
    return this.getStoreIdOfMenuSubcategory(item && this.getMenuSubcategory(homeOf(item)))
  }

  getStoreIdOfMenuItemLevel(level: Pick<MenuItemLevel, 'menuItemId'> | null): number | null {
    return this.getStoreIdOfMenuItem(this.getMenuItem(level?.menuItemId))
  }

  /**
   * The item that has this level on a weekday, 0 for Sunday. `anyDay`: another day's will do where that day has none.
   */
  getMenuItemFromMenuItemLevelId(id: Id, weekday: number | null = null, anyDay = false): MenuItem | null {
    const menu = this.menus.holding('levels', id)?.menu ?? []
    return itemOfLevel(menu, Number(id), weekday) ?? (anyDay ? itemOfLevel(menu, Number(id), null) : null)
  }

  /** The level for a code in the customer's building; with a store, only one that is sold there. */
  getMenuItemLevelByQrCode(code: string, storeId?: number | null): MenuItemLevel | null {
    return levelWithCode(this.menusOf(storeId), code, this.use.buildings.getBuildingId())
  }

  getMenuSubcategoryByQrCode(code: string | number, storeId?: number | null): MenuSubcategory | null {
    return subcategoryWithCode(this.menusOf(storeId), code, this.use.buildings.getBuildingId())
  }

  /** The week of a rotating menu that is served now, from 1; 0: it doesn't rotate. */
  getStoreBaseWeek(storeId: number): number {
    return this.weeksOf(storeId).baseWeek
  }

  getStoreTotalWeeks(storeId: number): number {
    return this.weeksOf(storeId).totalWeeks
  }

  setOrderPlatform(platform?: OrderPlatform | null): void {
    this.state.orderPlatform = platform || ORDER_PLATFORM.phoneApp
  }

  setFavouriteMenuItemLevelIds(menuItemLevelIds: readonly number[]): void {
    this.state.favouriteMenuItemLevelIds = renew(this.state.favouriteMenuItemLevelIds, menuItemLevelIds)
  }

  readonly getMinPriceForMenuItem = getMinPriceForMenuItem
  readonly getDefaultDepositForMenuItem = getDefaultDepositForMenuItem

  private get menus(): LoadedMenus {
    return this.latest.value.menus
  }

  private get downloads(): MenuDownloads {
    return this.latest.value.downloads
  }

  private nothingLoaded() {
    const menus = new LoadedMenus((storeId) => this.contexts.of(storeId))
    return { menus, downloads: new MenuDownloads(this.use, menus) }
  }

  private menusOf(storeId: number | null | undefined): StoreMenu[] {
    return storeId ? [this.getStoreMenu(storeId)] : this.menus.all.map(({ menu }) => menu)
  }

  private weeksOf(storeId: number): MenuWeeks {
    const now = new Date()
    const downloaded = new Date(this.menus.of(storeId)?.received.cachedTime ?? now)
    return menuWeeks(subcategoriesOf(this.getStoreMenu(storeId)), downloaded, now)
  }
}
