import { computed } from 'vue'
import type { Services } from '../../foundation/services'
import { steady } from '../../foundation/steady'
import { isSameDay } from '../../foundation/values/time'
import { dayAt } from '../../foundation/values/days'
import { onceEach } from '../../foundation/values/onceEach'
import type { MenuFilters } from '../nutrition/MenuFilterService'
import type { MenuItem, MenuSubcategory, StoreMenu } from '../records/menu'
import type { Store } from '../records/store'
import { dealCards, listedDeals } from './dealOffer'
import {
  filterCounts,
  filterOffer,
  filtersInForce,
  type FilterCounts,
  type FilterOffer,
} from './filterChoices'
import { itemGroups, type ItemGroup } from './itemGroups'
import {
  isAnythingServed,
  mergedParts,
  partKey,
  servedMenu,
  suitableMenu,
  withListedDeals,
  type DealFilter,
  type ServedContext,
} from './menuParts'
import { scannedMenu, type Scanned } from './scannedMenu'
import { suits, type Occasion, type Taste } from './offer'
import { offerProfiles, type OfferProfile } from './offerProfiles'

/**
 * The wishes of somebody who looks at a store's menu: getters, or a shallow reactive record. Changes of them, and of
 * all that the app knows, change the view.
 */
export interface MenuQuestion {
  readonly store: Store
  readonly orderType: number
  /** Place of the order, as `ChosenPlaceService` has it: a room may order only a part of a menu. */
  readonly meetingRoomId: string
  /** Time to the minute. */
  readonly now: Date
  /** Chosen day; null: the first that can be had. */
  readonly date: Date | null
  readonly search: string
  /** Scanned dishes or parts, shown in place of the menu; null: nothing was scanned. */
  readonly scanned: Scanned | null
  /** Conditions for a dish to be on offer; missing: those of a menu to order from, and the store's days count. */
  readonly profile?: OfferProfile
  /** Whether the customer has had as much of a part as one may have in a day. */
  readonly isUsedUp: (subcategory: MenuSubcategory) => boolean
}

const anything: Taste = { isHarmless: () => true, hasChoices: () => true, matches: () => true }

/**
 * A store's menu as its screen shows it. All of it follows from what the app knows: nothing is written into the menu,
 * which other screens share. Each step is made again only when something before it has changed.
 */
export class MenuView {
  private readonly menu = computed<StoreMenu>(() => {
    const { store, meetingRoomId, scanned } = this.question
    if (scanned) return scannedMenu(scanned, this.use.menus, store.id)
    return this.use.menuDisplay.createMenuWithFavouritesAndOffers(store, meetingRoomId)
  })

  private readonly orderDays = steady(() => {
    const { now, profile, store } = this.question
    const isToday = profile && !profile.orderDays
    const days = isToday ? [dayAt(now, 0)] : this.use.orderTimes.orderableDays(store, now)
    return days.filter((day) => isAnythingServed(this.menu.value, this.servedOn(day)))
  })

  private readonly served = computed<StoreMenu>(() =>
    this.date ? servedMenu(this.menu.value, this.servedOn(this.date)) : [],
  )

  private readonly shown = computed<StoreMenu>(() => {
    const { date } = this
    if (!date) return []
    const taste = this.tasteFor(this.searched.value)
    const isSuitable = (item: MenuItem) => suits(item, taste, this.question.profile)
    const menu = suitableMenu(this.served.value, isSuitable, this.dealsOn(date, taste))
    if (!this.question.store.separateMealDealSubcategories) return menu
    return withListedDeals(menu, {
      pictureOf: (deal) => this.use.menuDisplay.pictureOfDeal(deal),
      dishOf: (id) => {
        const item = this.dishInDeal(id)
        return item && isSuitable(item) ? item : null
      },
    })
  })

  /** The test for the search, kept while the clock and the filters change: no text is tried again. */
  private readonly searched = computed(() => {
    const { search, store } = this.question
    return search ? this.use.offers.searchTest(search, store.id) : null
  })

  private readonly merged = computed(() => mergedParts(this.shown.value))

  private readonly withMerged = computed<StoreMenu>(() => {
    const parts = new Map(this.parts.map((part) => [partKey(part), part]))
    return this.shown.value.map((category) => ({
      ...category,
      // What is popular or familiar stays the category's own: among drinks, people look for drinks.
      menuSubcategories: category.menuSubcategories.map((part) =>
        part.id < 0 ? part : parts.get(partKey(part))!,
      ),
    }))
  })

  private readonly inDeals = computed(() =>
    // The search doesn't count here: who has searched for a sandwich can have a drink with it.
    this.date ? this.offersInDealsOn(this.date, this.tasteFor(null)) : () => null,
  )

  private readonly offered = computed(() => filterOffer(this.menu.value, this.question.store))
  private readonly counts = computed(() => filterCounts(this.served.value, this.use.nutrition.allergenIndex))

  constructor(
    private readonly use: Services,
    private readonly question: MenuQuestion,
  ) {}

  /** The midnights of the days on which the kitchen has something that can be ordered now. */
  get days(): readonly Date[] {
    return this.orderDays.value
  }

  /** The day that the menu is shown for; null when nothing can be ordered. */
  get date(): Date | null {
    const { date } = this.question
    return this.days.find((day) => date && isSameDay(day, date)) ?? this.days[0] ?? null
  }

  /** Categories with something to show, and only such parts in them. */
  get categories(): StoreMenu {
    return this.withMerged.value
  }

  /** The parts of all categories, each once. */
  get parts(): readonly MenuSubcategory[] {
    return this.merged.value
  }

  /** The menu without filters and search: the bar that leads to them stays while it has something. */
  get unfiltered(): StoreMenu {
    return this.served.value
  }

  /** The dishes of a part as they stand on the page. */
  groupsOf(part: MenuSubcategory): ItemGroup[] {
    const { menus, texts } = this.use
    return itemGroups(part, {
      other: texts.t('OTHER'),
      subcategoryName: (id) => menus.getMenuSubcategory(id)?.name,
    })
  }

  /** A dish that can be chosen in a deal, sold out or not; null: it isn't on offer there. */
  dishInDeal(menuItemId: number): MenuItem | null {
    return this.inDeals.value(menuItemId) === 'offered' ? this.use.menus.getMenuItem(menuItemId) : null
  }

  get filterOffer(): FilterOffer {
    return this.offered.value
  }

  get filterCounts(): FilterCounts {
    return this.counts.value
  }

  /** Filters in force: those of the saved choices that this store offers. */
  get filters(): MenuFilters {
    return filtersInForce(this.use.menuFilters.state, this.filterOffer)
  }

  private servedOn(date: Date): ServedContext {
    return {
      occasion: this.occasionOn(date),
      profile: this.question.profile,
      isUsedUp: this.question.isUsedUp,
      deals: this.dealsOn(date, anything),
    }
  }

  private occasionOn(date: Date): Occasion {
    const { store, now, orderType } = this.question
    return this.use.offers.occasion(store, { now, date, orderType, isOrderable: true })
  }

  private dealsOn(date: Date, taste: Taste): DealFilter {
    const offerOf = this.offersInDealsOn(date, taste)
    return this.question.store.separateMealDealSubcategories
      ? (deals) => listedDeals(deals, offerOf)
      : (deals) => dealCards(deals, offerOf)
  }

  private offersInDealsOn(date: Date, taste: Taste) {
    const isListed = this.question.store.separateMealDealSubcategories
    const profile = isListed ? offerProfiles.listedDeal : offerProfiles.deal
    return onceEach(this.use.offers.offersIn(profile, this.occasionOn(date), taste))
  }

  private tasteFor(fitsSearch: ((item: MenuItem) => boolean) | null): Taste {
    return this.use.offers.taste(this.question.store.id, { filters: this.filters, fitsSearch })
  }
}
