/*
 * Loads promotions, meal deals, item offers and first order discounts, and holds them for views to
 * read. The async methods fetch and replace what is held; the getters return it at once, and are
 * empty until the matching load has run. Promotions are emptied when the backend refuses, whereas
 * the other offers keep their last known value. A logout clears everything, including the notes on
 * surveys.
 */
import { shallowReactive } from 'vue'
import { deepClone, renew } from '../../foundation/values/copy'
import { ifRefused } from '../../foundation/http/AccountChanged'
import type { Services } from '../../foundation/services'
import { aNumber, listOf, listOrNothing, recordOf, byId } from '../../foundation/values/reader'
import type { MenuItem } from '../records/menu'
import type { Store } from '../records/store'
import type {
  CustomerPromotion,
  FirstOrderDiscount,
  MealDeal,
  MenuItemPromotions,
  SurveyAnswer,
} from '../records/promotions'
import { completeMealDeal, isHiddenByMealDeal } from './mealDeals'
import { itemPromotionReader, mealDealReader, promotionReader } from './promotionReader'

interface Offers {
  promotions: readonly CustomerPromotion[]
  itemPromotions: MenuItemPromotions
  firstOrder: FirstOrderDiscount
}

/**
 * A function rather than a constant, so the start and each logout get new lists that share nothing
 * with earlier ones.
 */
const noOffers = (): Offers => ({
  promotions: [],
  itemPromotions: {},
  firstOrder: { menuItemIds: [], menuItemLevelIds: [] },
})

/** Offers of the backend beyond the plain menu. Without any answer, the known ones stay. */
export class PromotionService {
  /**
   * Only the replacement of a whole field is noticed. A change inside one of the lists would not
   * reach the views.
   */
  private readonly state = shallowReactive(noOffers())
  private readonly mealDeals = shallowReactive(new Map<number, readonly MealDeal[]>())
  private readonly shownSurveys = new Set<number>()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => {
      // Emptied in place, since the fields are readonly and views may already depend on these very
      // objects.
      Object.assign(this.state, noOffers())
      this.mealDeals.clear()
      this.shownSurveys.clear()
    })
  }

  /** Offers and surveys for this customer. A refusal leaves none: they may have run out. */
  async promotions(): Promise<readonly CustomerPromotion[]> {
    const answer = this.use.accountBackend.get('/customer/promotions', listOrNothing(promotionReader))
    // After a refusal the list is emptied and the promise still rejects, so callers have to handle
    // the failure themselves.
    const reply = await ifRefused(answer, () => (this.state.promotions = []))
    this.state.promotions = renew(this.state.promotions, reply)
    return this.state.promotions
  }

  getPromotions(): readonly CustomerPromotion[] {
    return this.state.promotions
  }

  /** The discount on a whole basket of the store that covers this dish, too. */
  basketOfferOn({ id }: Pick<MenuItem, 'id'>, store: Pick<Store, 'id'>): CustomerPromotion | undefined {
    // The first match wins. An offer with `allItems` for store 11 covers each dish there and none
    // in store 12. One with `validItems` 5 and 6 covers dish 5 by its id alone, without a look at
    // the store.
    return this.state.promotions.find(
      ({ allItems, storeId, type, validItems }) =>
        type === 'BasketDiscountPromotion' && (allItems ? storeId === store.id : validItems?.includes(id)),
    )
  }

  /** Notes that a survey was shown. Each customer gets it once, for as long as the app runs. */
  setSurveyShown(id: number): void {
    this.shownSurveys.add(id)
  }

  isSurveyShown(id: number): boolean {
    return this.shownSurveys.has(id)
  }

  submitSurveyAnswers(answers: readonly SurveyAnswer[], anonymousSurvey: boolean): Promise<unknown> {
    const body = { answers: deepClone(answers), anonymousSurvey }
    return this.use.accountBackend.post('/customer/surveySubmission', body)
  }

  async mealDealsAsMenuItems(storeId: number): Promise<readonly MealDeal[]> {
    const path = `/customer/mealDeals?storeId=${storeId}`
    const reply = await this.use.accountBackend.cached(path, listOrNothing(mealDealReader))
    // No reply leaves the old deals in place, but an empty list counts as a reply and replaces
    // them.
    if (reply) this.mealDeals.set(storeId, renew(this.getMealDeals(storeId), reply.map(completeMealDeal)))
    return this.getMealDeals(storeId)
  }

  getMealDeals(storeId: number): readonly MealDeal[] {
    return this.mealDeals.get(storeId) ?? []
  }

  isMenuItemHiddenByMealDeal(menuItemId: number, storeId: number): boolean {
    // False until the deals of this store have been loaded with `mealDealsAsMenuItems`.
    return isHiddenByMealDeal(this.getMealDeals(storeId), menuItemId)
  }

  async menuItemPromotions(): Promise<MenuItemPromotions> {
    const reply = await this.use.accountBackend.cached(
      '/building/menuItemPromotions',
      byId(itemPromotionReader),
    )
    if (reply) this.state.itemPromotions = renew(this.state.itemPromotions, reply)
    return this.state.itemPromotions
  }

  getMenuItemPromotions(): MenuItemPromotions {
    return this.state.itemPromotions
  }

  async firstOrderDiscountMenuItems(): Promise<readonly number[]> {
    const reply = await this.use.accountBackend.cached(
      '/building/firstOrderDiscountMenuItems',
      recordOf<FirstOrderDiscount>({ menuItemIds: listOf(aNumber), menuItemLevelIds: listOf(aNumber) }),
    )
    // Items and levels arrive in one answer and are replaced together. Only the items are
    // returned; the levels have their own getter.
    if (reply) this.state.firstOrder = renew(this.state.firstOrder, reply)
    return this.state.firstOrder.menuItemIds
  }

  getFirstOrderDiscountMenuItems(): readonly number[] {
    return this.state.firstOrder.menuItemIds
  }

  getFirstOrderDiscountMenuItemLevels(): readonly number[] {
    return this.state.firstOrder.menuItemLevelIds
  }
}
