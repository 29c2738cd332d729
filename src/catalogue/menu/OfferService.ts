import type { Services } from '../../foundation/services'
import { homeOf } from './menuLookUps'
import { isSameDay } from '../../foundation/values/time'
import { canMeetChoices } from '../items/suitableGroups'
import type { MenuFilters } from '../nutrition/MenuFilterService'
import type { MenuItem } from '../records/menu'
import type { Store } from '../records/store'
import { weekAfter } from '../times/menuWeek'
import type { DishOffer } from './dealOffer'
import { filterTest, isFreeOf } from './filters'
import { searchTest } from './menuSearch'
import { isServed, suits, type Occasion, type Taste } from './offer'
import { offerProfiles, type OfferProfile } from './offerProfiles'

type Asked = Pick<Occasion, 'now' | 'date' | 'orderType' | 'isOrderable'>

type ItemTest = (item: MenuItem) => boolean

/** A place in the app where neither filters nor search decide. */
type Place = 'favourites' | 'scanAndGo' | 'suggestions'

interface Order {
  now?: Date
  /** Day for which the order is. */
  date?: Date
  orderType?: number
}

interface Wishes {
  filters: MenuFilters
  /** Test for the search; null without one. */
  fitsSearch: ItemTest | null
}

/** The dishes on offer for this customer on this phone, as things stand. */
export class OfferService {
  constructor(private readonly use: Services) {}

  isOffered(item: MenuItem, store: Store | null, place: Place, order?: Order): boolean {
    const storeId = store?.id ?? this.use.menus.getStoreIdOfMenuItem(item) ?? NaN
    return this.offerTest(store, place, order, storeId)(item)
  }

  /** A test for many dishes of one store: what counts for all of them is worked out once. */
  offerTest(
    store: Store | null,
    place: Place,
    { now = new Date(), date = now, orderType = 0 }: Order = {},
    storeId = store?.id ?? NaN,
  ): ItemTest {
    const { orderTimes } = this.use
    const profile = offerProfiles[place]
    const isOrderable =
      !profile.orderDays ||
      (!!store && orderTimes.orderableDays(store, now).some((day) => isSameDay(day, date)))
    const occasion = this.occasion(store, { now, date, orderType, isOrderable })
    const taste = this.taste(storeId)
    return (item) => suits(item, taste, profile) && this.isServed(item, occasion, profile)
  }

  /** A test for the dishes of a deal, by their ids; null for those that nobody knows. */
  offersIn(
    profile: OfferProfile,
    occasion: Occasion,
    taste: Taste,
  ): (menuItemId: number) => DishOffer | null {
    return (menuItemId) => {
      const item = this.use.menus.getMenuItem(menuItemId)
      if (!item || !this.partsOf(item).length) return null
      if (!suits(item, taste, profile)) return 'unsuitable'
      return this.isServed(item, occasion, profile) ? 'offered' : 'unserved'
    }
  }

  occasion(store: Store | null, asked: Asked): Occasion {
    const { customer, menus, promotions, session } = this.use
    const storeId = store?.id ?? NaN
    return {
      ...asked,
      store,
      platform: menus.state.orderPlatform,
      viewer: {
        isKioskTablet: session.state.isKioskTablet,
        customerGroupIds: customer.load()?.customerGroupIds ?? [],
      },
      week: weekAfter(
        menus.getStoreBaseWeek(storeId),
        menus.getStoreTotalWeeks(storeId),
        asked.now,
        asked.date,
      ),
      isOnlyInDeals: (menuItemId) =>
        !!store?.mealDealOnly || promotions.isMenuItemHiddenByMealDeal(menuItemId, storeId),
    }
  }

  /** The tests of what suits the customer. Without `wishes`, only allergies and required choices count. */
  taste(storeId: number, wishes?: Wishes): Taste {
    const { dishAllergens, modifiers } = this.use
    const { allergic } = dishAllergens
    const groups = modifiers.getModifierGroups(storeId)
    const suitable = modifiers.getSuitableGroups(storeId)
    const tests = wishes ? this.testsFor(wishes) : []
    return {
      isHarmless: allergic ? isFreeOf(allergic) : () => true,
      hasChoices: (item) => canMeetChoices(item, groups, suitable),
      matches: (item) => tests.every((test) => test(item)),
    }
  }

  /** Finds dishes by all that is written about them, and by what can be chosen of them or by their cuisines. */
  searchTest(text: string, storeId: number, by: 'choices' | 'cuisines' = 'choices'): ItemTest {
    const { dishAllergens, menus, modifiers, nutrition, search } = this.use
    const match = search.matcher()
    const wanted = text.toLowerCase()
    return searchTest({
      fits: (candidate) => match(wanted, [candidate]),
      menu: menus.getStoreMenu(storeId),
      groups: by === 'choices' ? modifiers.getModifierGroups(storeId) : new Map(),
      cuisineLabels: by === 'cuisines' ? nutrition.getCuisineLabels() : [],
      dietaryLabels: nutrition.getDietaryLabels(),
      allergens: nutrition.getAllergens(storeId),
      entriesOf: (item) => dishAllergens.entriesOf(item, storeId),
    })
  }

  private testsFor({ filters, fitsSearch }: Wishes): ItemTest[] {
    const { avoided } = this.use.dishAllergens
    return [filterTest(filters), avoided && isFreeOf(avoided), fitsSearch].filter((test) => test !== null)
  }

  private isServed(item: MenuItem, occasion: Occasion, profile: OfferProfile): boolean {
    const parts = this.partsOf(item)
    return (parts.length ? parts : [null]).some((part) => isServed(item, part, occasion, profile))
  }

  /** Parts of the menu that serve a dish. Some dishes come back on other days. */
  private partsOf(item: MenuItem) {
    const { menus } = this.use
    const listed = item.menuItemLevels.flatMap(({ id }) => menus.getMenuItemsOfLevel(id))
    const partIds = new Set([item, ...listed].map(homeOf))
    return [...partIds].flatMap((id) => menus.getMenuSubcategory(id) ?? [])
  }
}
