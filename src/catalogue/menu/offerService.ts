import type { Services } from '../../foundation/services'
import { homeOf } from './menuLookUps'
import { isSameDay } from '../../foundation/values/time'
import { canMeetChoices } from '../items/suitableGroups'
import type { MenuFilters } from '../nutrition/menuFilterService'
import type { MenuItem } from '../records/menu'
import type { Store } from '../records/store'
import { weekAfter } from '../times/menuWeek'
import type { DishOffer } from './dealOffer'
import { filterTest, isFreeOf } from './filters'
import { searchTest } from './menuSearch'
import { isServed, suits, type Occasion, type Taste } from './offer'
import { offerProfiles, type OfferProfile } from './offerProfiles'

type Uses = Pick<
  Services,
  | 'customer'
  | 'dishAllergens'
  | 'menus'
  | 'modifiers'
  | 'nutrition'
  | 'orderTimes'
  | 'promotions'
  | 'search'
  | 'session'
>

type Asked = Pick<Occasion, 'now' | 'date' | 'orderType' | 'isOrderable'>

type ItemTest = (item: MenuItem) => boolean

interface Wishes {
  filters: MenuFilters
  /** Null without a search. */
  fitsSearch: ItemTest | null
}

/** What is on offer: for this customer on this phone, as things stand. */
export class OfferService {
  constructor(private readonly use: Uses) {}

  /** Whether a dish can be had in a place of the app that knows neither filters nor search. */
  isOffered(
    item: MenuItem,
    store: Store | null,
    place: 'favourites' | 'scanAndGo' | 'suggestions',
    { date = new Date(), orderType = 0 } = {},
  ): boolean {
    const { menus, orderTimes } = this.use
    const profile = offerProfiles[place]
    const now = new Date()
    const isOrderable =
      !profile.orderDays ||
      (!!store && orderTimes.orderableDays(store, now).some((day) => isSameDay(day, date)))
    const occasion = this.occasion(store, { now, date, orderType, isOrderable })
    const taste = this.taste(store?.id ?? menus.getStoreIdOfMenuItem(item) ?? NaN)
    return suits(item, taste, profile) && isServed(item, this.partOf(item), occasion, profile)
  }

  /** The same of the dishes of a deal, by their ids; null for those that nobody knows. */
  offersIn(
    profile: OfferProfile,
    occasion: Occasion,
    taste: Taste,
  ): (menuItemId: number) => DishOffer | null {
    return (menuItemId) => {
      const item = this.use.menus.getMenuItem(menuItemId)
      const part = item && this.partOf(item)
      if (!part) return null
      if (!suits(item, taste, profile)) return 'unsuitable'
      return isServed(item, part, occasion, profile) ? 'offered' : 'unserved'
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

  /** Without `wishes`, allergies and what must be chosen are all that counts. */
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

  /** Finds dishes by all that is written about them. */
  searchTest(text: string, storeId: number): ItemTest {
    const { dishAllergens, menus, modifiers, nutrition, search } = this.use
    const match = search.matcher()
    const wanted = text.toLowerCase()
    return searchTest({
      fits: (candidate) => match(wanted, [candidate]),
      menu: menus.getStoreMenu(storeId),
      groups: modifiers.getModifierGroups(storeId),
      dietaryLabels: nutrition.getDietaryLabels(),
      allergens: nutrition.getAllergens(storeId),
      entriesOf: (item) => dishAllergens.entriesOf(item, storeId),
    })
  }

  private testsFor({ filters, fitsSearch }: Wishes): ItemTest[] {
    const { avoided } = this.use.dishAllergens
    return [filterTest(filters), avoided && isFreeOf(avoided), fitsSearch].filter((test) => test !== null)
  }

  private partOf(item: MenuItem) {
    return this.use.menus.getMenuSubcategory(homeOf(item))
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly offers: OfferService
  }
}
