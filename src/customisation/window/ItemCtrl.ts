import { computed, shallowReactive, watch } from 'vue'
import type { ChoiceGroup } from '../../catalogue/items/choiceGroups'
import { itemPrice } from '../../catalogue/items/itemPrice'
import type { PriceOffer } from '../../catalogue/promotions/offerPrice'
import type { MenuItemLevel } from '../../catalogue/records/menu'
import type { Modifier } from '../../catalogue/records/modifiers'
import type { Store } from '../../catalogue/records/store'
import { normaliseStore } from '../../catalogue/stores/normaliseStore'
import { Busy } from '../../foundation/screens/Busy'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { withSpecialRequests } from '../../ordering/cart/specialRequests'
import { ItemAdding } from '../adding/ItemAdding'
import { soldOutNotice } from '../adding/tellItemRefusal'
import { withAmount } from '../choosing/amount'
import { unitsOf, withOneLess, withOneMore, withOnly } from '../choosing/choices'
import { firstMissingChoice, isIncomplete, isSizeMissing, isSoldOut } from '../choosing/missing'
import { fittedToSize, withSize } from '../choosing/sizes'
import { dailyLimitOf } from '../dailyLimitOf'
import { isUnavailable } from '../deals/dealDishes'
import { itemPolicies } from '../itemPolicy'
import type { ItemAnswer, ItemQuestion } from './openItemWindow'
import { StepsCtrl } from './StepsCtrl'

/** A dish while it is being chosen. */
export class ItemCtrl {
  readonly state
  readonly store: Store
  readonly steps: StepsCtrl
  private readonly adding = new Busy()
  private readonly configured = computed(() => this.use.items.configuredItem(this.state.data, this.store.id))
  private readonly priced = computed(() => itemPrice(this.state.data)?.selectedItemTotalPrice ?? null)

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    readonly asked: ItemQuestion,
    private readonly close: (answer?: ItemAnswer) => void,
  ) {
    this.state = shallowReactive({ data: asked.data })
    const storeId = use.menus.getStoreIdOfMenuItem(asked.data.menuItem) ?? NaN
    this.store = use.stores.getStore(storeId) ?? normaliseStore({}, 0)
    this.steps = new StepsCtrl(use, this)
    const menu = () => [
      use.menus.getMenuItem(asked.data.menuItem.id),
      use.modifiers.getSuitableGroups(storeId),
    ]
    life.onEnd(watch(menu, () => this.refresh()))
  }

  /** Allergens, nutrition and the like, for what is chosen. */
  get figures() {
    return this.configured.value
  }

  /** Price of what is chosen; null until there is a size. */
  get total(): number | null {
    return this.priced.value
  }

  /** The offer that makes the dish cheaper, as on the menu. Deals have prices of their own. */
  get offer(): PriceOffer | undefined {
    const { deal } = this.asked
    const { menuItem } = this.state.data
    const { promotions } = this.use
    if (deal) return undefined
    return promotions.getMenuItemPromotions()[menuItem.id] ?? promotions.basketOfferOn(menuItem, this.store)
  }

  get isViewOnly(): boolean {
    return this.use.stores.isViewOnly(this.store)
  }

  /** Whether people can write instructions for the kitchen. */
  get takesWords(): boolean {
    const { detailsOnly, policy } = this.asked
    const isComplete = policy.checks.includes('closed') && this.state.data.menuItem.completeForScanAndGo
    return !detailsOnly && !this.isViewOnly && !isComplete
  }

  get isBusy(): boolean {
    return this.adding.now
  }

  get isIncomplete(): boolean {
    return this.isStrict && isIncomplete(this.state.data, this.steps.untilNow)
  }

  /** What is still missing, or "out of stock". Empty: the dish can be added. */
  get obstacle(): string {
    const { data } = this.state
    const { texts } = this.use
    if (this.isStrict && isSoldOut(data)) return texts.t('OUT_OF_STOCK')
    if (isSizeMissing(data)) return texts.t('CHOOSE_SIZE')
    return (this.isStrict && firstMissingChoice(data)?.group.name) || ''
  }

  /** Whether the number of units can be changed. */
  get isCounted(): boolean {
    const { deal, detailsOnly } = this.asked
    const isFixed = deal || detailsOnly || this.state.data.menuItem.priceByWeight
    return !isFixed && !this.isViewOnly && this.steps.isDone
  }

  get isEditing(): boolean {
    return this.state.data.lineId !== null
  }

  /** The deals of which the dish could become part. None for a line of the basket. */
  get deals() {
    const { menuItem } = this.state.data
    const { deal, policy } = this.asked
    const isOffered = policy.offersDeals && !deal && !this.isEditing && !this.store.hazelbyTag
    return isOffered ? this.use.items.eligibleMealDeals(menuItem, this.store.id) : []
  }

  chooseSize(level: MenuItemLevel): void {
    const { notices, texts } = this.use
    if (level.hidden) notices.toast(soldOutNotice(this.use, level.name))
    else if (!this.isEligible(level)) notices.toast(texts.sentence('THIS_MENU_ITEM_SIZE_IS_NOT_ELIGIBLE_MSG'))
    else if (!level.hiddenManually) this.state.data = withSize(this.state.data, level)
  }

  /** Handles a tap on a modifier: it becomes the only one of its group, or there is one more of it. */
  choose(choice: ChoiceGroup, modifier: Modifier): void {
    const { notices, texts } = this.use
    if (modifier.hidden) {
      notices.toast(soldOutNotice(this.use, modifier.name))
      return
    }
    const { data } = this.state
    const changed = choice.isSingle ? withOnly(data, choice, modifier) : withOneMore(data, choice, modifier)
    if (changed) this.state.data = changed
    else
      void notices.alert(
        texts.t('YOU_CAN_ONLY_SELECT_UP_TO__NUM__MODIFIERS_UNDER_THIS_GROUP', { num: choice.group.maxLimit }),
        texts.t('WARNING'),
      )
  }

  /** Takes back one unit, but not below the least number. */
  takeBack(choice: ChoiceGroup, modifier: Modifier): void {
    const { data } = this.state
    if (unitsOf(data, choice, modifier) > modifier.minQuantity)
      this.state.data = withOneLess(data, choice, modifier)
  }

  /** `isTyped`: the number was typed, not changed by plus or minus. */
  changeAmount(wanted: number, isTyped = false): void {
    const { actions, notices, texts } = this.use
    const step = wanted > this.state.data.selectedQuantity ? 'increment' : 'decrement'
    if (isTyped) actions.record('menu item quantity changed', { quantity: wanted })
    else actions.record(`${step} menu item quantity`)
    const { data, notice } = withAmount(this.state.data, wanted, dailyLimitOf(this.use, this.state.data))
    this.state.data = data
    if (notice) void notices.alert(texts.t(notice.message, { number: notice.number }), texts.t(notice.title))
  }

  write(menuItemInstructions: string): void {
    this.state.data = { ...this.state.data, menuItemInstructions }
  }

  /** Adds the dish, once even after two taps. */
  async add(): Promise<void> {
    const { data } = this.state
    const { deal, screen, policy } = this.asked
    const adding = new ItemAdding(this.use, this.life, policy, this.store.id, screen)
    if (deal) {
      const dish = await this.adding.run(() => adding.forDeal(data))
      if (dish) this.close({ data: dish })
      return
    }
    const outcome = await this.adding.run(() => adding.add(data))
    if (outcome === 'added') this.close({ data })
    if (outcome === 'declined') this.close()
  }

  /** Goes on to a deal with the dish as it is. The rest of the deal is chosen there. */
  async makeDeal(): Promise<void> {
    const { texts, notices } = this.use
    const adding = new ItemAdding(this.use, this.life, itemPolicies.deal, this.store.id)
    const data = await this.adding.run(() => adding.forDeal(this.state.data))
    if (!data) return
    const listed = this.deals.filter(({ menuItemLevelId }) => menuItemLevelId === data.selectedLevelId)
    const deals = listed.filter(({ obj }) => !isUnavailable(obj, this.asked.screen.dishInDeal))
    if (deals.length) this.close({ data, deals })
    // The window stays open with the dish as it was chosen.
    else if (listed.length)
      await notices.tellProblem('WARNING', 'SOME_ITEMS_NEEDED_FOR_THIS_MEAL_DEAL_ARE_CURRENTLY_UNAVAILABLE')
    else
      notices.toast(
        texts.sentence('THIS_MENU_ITEM_SIZE_IS_NOT_ELIGIBLE_MSG') +
          texts.sentence('CHOOSE_ANOTHER_SIZE_OPTION'),
      )
  }

  /** Whether a size can be chosen: a group of a deal may have only some. */
  isEligible({ id }: MenuItemLevel): boolean {
    const { deal } = this.asked
    return !deal || deal.group.menuItemData.some(({ menuItemLevelId }) => menuItemLevelId === id)
  }

  private get isStrict(): boolean {
    return this.asked.policy.checks.includes('choices')
  }

  /** Follows a change of the menu. */
  private refresh(): void {
    const data = this.use.items.refreshMenuItemData(this.state.data, this.store.id)
    const menuItem = withSpecialRequests(this.use, data.menuItem, this.store.id)
    this.state.data = fittedToSize({ ...data, menuItem })
  }
}
