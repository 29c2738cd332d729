import { computed, shallowReactive, watch } from 'vue'
import {
  calculateMealDealCalorie,
  calculateMealDealPrice,
  type MealDealData,
} from '../../catalogue/items/mealDealPrice'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import { MEAL_DEAL_DISCOUNT, type MealDeal } from '../../catalogue/records/promotions'
import type { Store } from '../../catalogue/records/store'
import { Busy } from '../../foundation/screens/busy'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import { ItemAdding } from '../adding/ItemAdding'
import { soldOutNotice } from '../adding/tellRefusal'
import { isSoldOut } from '../choosing/missing'
import { fittedToSize } from '../choosing/sizes'
import type { ItemHost } from '../itemHost'
import { itemPolicies } from '../itemPolicy'
import { openItemWindow } from '../window/openItemWindow'
import { asksFirst, clearSize, isGone, offeredGroups, type DealDish, type OfferedGroup } from './dealDishes'
import { dealLines } from './dealLines'
import { isFilled, judged, pickOf, withoutPick, withPick, type Picks } from './picks'

export interface DealQuestion {
  deal: MealDeal
  store: Store
  host: ItemHost
  /** On the menu itself, where all of it shows at once. */
  inPage?: boolean
  /** In it from the start. */
  begin?: { data: MenuItemData; eligibilityGroupId: number }
}

/** A deal while it is put together, in its window or on the menu. */
export class DealCtrl {
  readonly store: Store
  private readonly state = shallowReactive<{ picks: Picks; step: number }>({ picks: {}, step: 0 })
  private readonly adding = new Busy()
  private readonly offered = computed(() => offeredGroups(this.asked.deal, this.asked.host.dishInDeal))
  private readonly verdict = computed(() => judged(this.deal, this.state.picks))

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly asked: DealQuestion,
    private readonly added: () => void,
  ) {
    this.store = asked.store
    this.begin()
    const menu = () => [this.offered.value, use.modifiers.getSuitableGroups(asked.store.id)]
    life.onEnd(watch(menu, () => this.refresh()))
  }

  get deal(): MealDeal {
    return { ...this.asked.deal, menuItemModifierGroups: this.offered.value.map(({ group }) => group) }
  }

  /** For when the order is. */
  get date(): Date {
    return this.asked.host.date ?? new Date()
  }

  /** Those that have something now. */
  get groups(): readonly OfferedGroup[] {
    return this.offered.value.filter(({ dishes }) => dishes.length)
  }

  /** One group after the other; null: all of them at once. */
  get step(): number | null {
    return this.deal.multistep && !this.asked.inPage
      ? Math.min(this.state.step, this.groups.length - 1)
      : null
  }

  /** A part of the menu shows what its dishes cost, a window only where their sum is the price. */
  get showsPrices(): boolean {
    const { discountType = MEAL_DEAL_DISCOUNT.dealPrice } = this.deal
    const { dealPrice, none } = MEAL_DEAL_DISCOUNT
    const isShown = this.asked.inPage ? discountType !== dealPrice : discountType === none
    return isShown && !this.store.pricesHidden
  }

  get isViewOnly(): boolean {
    return this.use.build.state.viewOnly || !!this.store.hasViewOnly
  }

  get isLastStep(): boolean {
    return this.step === null || this.step === this.groups.length - 1
  }

  get isComplete(): boolean {
    return this.verdict.value.isComplete
  }

  get isBusy(): boolean {
    return this.adding.now
  }

  /** Empty where nobody is to see it. Until all is chosen, a deal with a price of its own costs that at least. */
  get price(): string {
    const { currency, customer, texts } = this.use
    const { deal, store } = this
    if (store.pricesHidden) return ''
    if (deal.hasMealPlanTender && customer.load()?.tesselRealId) return texts.t('ONE_VOUCHER')
    const hasOwnPrice = (deal.discountType ?? MEAL_DEAL_DISCOUNT.dealPrice) === MEAL_DEAL_DISCOUNT.dealPrice
    const least = hasOwnPrice && !this.isComplete ? deal.price : 0
    const amount = Math.max(calculateMealDealPrice(this.chosen), least)
    return amount || this.isComplete ? currency.format(amount, store.currency) : ''
  }

  /** 0: nobody is to see them. */
  get calories(): number {
    return this.use.customer.load()?.showCalories ? calculateMealDealCalorie(this.chosen) : 0
  }

  /** Something of this group is still to be chosen. */
  isMissing(offered: OfferedGroup): boolean {
    const { group } = offered
    return !group.optional && !this.isStruck(offered) && !isFilled(this.state.picks, group)
  }

  /** It doesn't go with what is chosen. */
  isStruck({ group }: OfferedGroup): boolean {
    return this.verdict.value.struck.includes(group.eligibilityGroupId)
  }

  strikeReason({ group }: OfferedGroup): string {
    const { texts } = this.use
    const reason = texts.t('__GROUP__IS_NOT_VALID_WITH_OTHER_SELECTED_ITEMS', { group: group.name })
    return (reason + texts.t('FULL_STOP')).trim()
  }

  /** Of one dish. Some stores take different ones only, where people choose on the menu. */
  mostOf({ group }: OfferedGroup): number {
    const isDistinct = this.asked.inPage && this.store.distinctMultiSelectMealDeal
    return isDistinct ? 1 : (group.maxSelection ?? 1)
  }

  pickOf({ group }: OfferedGroup, { item }: DealDish): MenuItemData | undefined {
    return pickOf(this.state.picks, group, item.id)
  }

  move(by: 1 | -1): void {
    this.state.step = Math.max((this.step ?? 0) + by, 0)
  }

  /** What a plus does. A dish with something that only the person can answer opens first. */
  async more(offered: OfferedGroup, dish: DealDish): Promise<void> {
    const before = this.pickOf(offered, dish)
    const data = before
      ? { ...before, selectedQuantity: before.selectedQuantity + 1 }
      : this.beginningOf(dish)
    if (isGone(dish)) this.use.notices.toast(soldOutNotice(this.use, dish.item.name))
    else if (!this.hasRoom(offered, data)) return
    else if (!before && this.asksFirst(data)) await this.customise(offered, dish)
    else if (this.addingOf(itemPolicies.deal).mayJoin(data)) this.keep(offered, data)
  }

  less(offered: OfferedGroup, dish: DealDish): void {
    const before = this.pickOf(offered, dish)
    if (!before) return
    const selectedQuantity = before.selectedQuantity - 1
    if (selectedQuantity) this.keep(offered, { ...before, selectedQuantity })
    else this.state.picks = withoutPick(this.state.picks, offered.group, dish.item.id)
  }

  /** The dish in its own window. It is chosen only there. */
  async customise(offered: OfferedGroup, dish: DealDish): Promise<void> {
    const { actions, notices } = this.use
    if (isGone(dish)) {
      notices.toast(soldOutNotice(this.use, dish.item.name))
      return
    }
    const { deal } = this
    const question = {
      data: this.pickOf(offered, dish) ?? this.beginningOf(dish),
      policy: itemPolicies.deal,
      host: this.asked.host,
      deal: { deal, group: offered.group },
    }
    const answer = await this.life.openOne(() => openItemWindow(this.use, question))
    if (!answer) return
    actions.record('Add to meal deal attempt', { mealDeal: deal.id, menuItem: dish.item.id })
    if (this.hasRoom(offered, answer.data)) this.keep(offered, answer.data)
  }

  /** Two taps add one deal. */
  async add(): Promise<void> {
    await this.adding.run(() => this.addOnce())
  }

  private async addOnce(): Promise<void> {
    const { actions, cart, notices, texts } = this.use
    if (!this.isComplete) {
      notices.toast(
        texts.t('YOU_MUST_SELECT_ALL_REQUIRED_ITEMS_BEFORE_YOU_CAN_ADD_THIS_MEAL_DEAL_TO_THE_BASKET') +
          texts.t('FULL_STOP'),
      )
      return
    }
    actions.record('Add to cart attempt')
    const { id, menuItemModifierGroups } = this.deal
    const { picks } = this.state
    const dishes = menuItemModifierGroups.flatMap((group) => picks[group.eligibilityGroupId] ?? [])
    const adding = this.addingOf(itemPolicies.wholeDeal)
    if (!dishes.every((dish) => adding.mayJoin(dish))) return
    for (const dish of dishes) if (!(await adding.isMeant(dish))) return
    if (this.life.ended) return
    actions.record('Add to cart meal deal')
    cart.addToCart(dealLines(id, dishes))
    this.added()
  }

  /** Each unit by itself: two of a dish cost and fill twice as much. */
  private get chosen(): MealDealData {
    const unitsOf = (dish: MenuItemData) =>
      Array.from({ length: dish.selectedQuantity }, () => ({ ...dish, selectedQuantity: 1 }))
    const units = Object.entries(this.state.picks).map(([id, dishes]) => [id, dishes.flatMap(unitsOf)])
    return { mealDeal: this.deal, selectedItems: Object.fromEntries(units) as Picks }
  }

  private addingOf(policy: (typeof itemPolicies)['deal']): ItemAdding {
    return new ItemAdding(this.use, this.life, policy, this.store.id)
  }

  /** What was chosen before, and what leaves no choice. */
  private begin(): void {
    const { begin } = this.asked
    const opening: (() => void)[] = []
    for (const offered of this.offered.value) {
      const { group, dishes } = offered
      const [dish, ...others] = dishes
      if (begin?.eligibilityGroupId === group.eligibilityGroupId) {
        const selectedQuantity = Math.min(begin.data.selectedQuantity, group.maxSelection ?? 1)
        this.keep(offered, { ...begin.data, selectedQuantity })
      } else if (dish && !others.length && !isGone(dish) && !group.optional && group.minSelection) {
        const data = { ...this.beginningOf(dish), selectedQuantity: group.minSelection }
        if (this.asksFirst(data)) opening.push(() => void this.customise(offered, dish))
        else this.keep(offered, data)
      }
    }
    if (opening[0]) this.life.after(WINDOW_OPENS, opening[0])
  }

  private beginningOf(dish: DealDish): MenuItemData {
    const { items, orders } = this.use
    const { id } = dish.item
    const lastOrder = orders.getLastFewOrdersMap().get(id)
    const last = lastOrder?.menuItemLevelId ?? orders.getLastOrderedMenuItemLevelsMap().get(id)
    const data = items.setupMenuItemData(dish.item, this.store.id, { lastOrder, selectedQuantity: 1 })
    return fittedToSize({ ...data, selectedLevelId: clearSize(dish, last) })
  }

  private asksFirst(data: MenuItemData): boolean {
    return asksFirst(data, this.use.orders.getLastFewOrdersMap().has(data.menuItem.id))
  }

  /** Else says why the group doesn't take the dish. */
  private hasRoom(offered: OfferedGroup, data: MenuItemData): boolean {
    const { notices, texts } = this.use
    const { group } = offered
    const picks = withPick(this.state.picks, group, data)
    const isStruck = picks && judged(this.deal, picks).struck.includes(group.eligibilityGroupId)
    if (isStruck) notices.toast(this.strikeReason(offered))
    if (!picks)
      notices.toast(`${group.name} ${texts.t('MAXIMUM_AMOUNT_REACHED').toLowerCase()}${texts.t('FULL_STOP')}`)
    return !!picks && !isStruck
  }

  private keep({ group }: OfferedGroup, data: MenuItemData): void {
    const picks = withPick(this.state.picks, group, data)
    if (picks) this.state.picks = judged(this.deal, picks).picks
  }

  /** The kitchen has changed its menu: what is gone can't stay chosen, and people are told. */
  private refresh(): void {
    const { items, notices } = this.use
    const picks: Record<number, readonly MenuItemData[]> = {}
    for (const { group, dishes } of this.offered.value) {
      const chosen = this.state.picks[group.eligibilityGroupId] ?? []
      const now = chosen.map((data) => fittedToSize(items.refreshMenuItemData(data, this.store.id)))
      const isLeft = (data: MenuItemData) =>
        !isSoldOut(data) && dishes.some(({ item }) => item.id === data.menuItem.id)
      picks[group.eligibilityGroupId] = now.filter(isLeft)
      for (const { menuItem } of now.filter((data) => !isLeft(data)))
        notices.toast(soldOutNotice(this.use, menuItem.name))
    }
    this.state.picks = picks
  }
}

/** The deal's window has come into sight by then. */
const WINDOW_OPENS = 200
