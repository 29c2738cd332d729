import { computed, shallowReactive, watch } from 'vue'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import { discountTypeOf, MEAL_DEAL_DISCOUNT, type MealDeal } from '../../catalogue/records/promotions'
import type { Store } from '../../catalogue/records/store'
import { Busy } from '../../foundation/screens/Busy'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { ItemAdding } from '../adding/ItemAdding'
import { soldOutNotice } from '../adding/tellItemRefusal'
import type { ItemScreen } from '../itemScreen'
import { itemPolicies } from '../itemPolicy'
import { openItemWindow, type ItemQuestion } from '../window/openItemWindow'
import { addDeal } from './addDeal'
import { beginDish } from './beginDish'
import { isGone, offeredGroups, type DealDish, type OfferedGroup } from './dealDishes'
import { dealCalories, dealPrice } from './dealFigures'
import { DealPicks } from './DealPicks'
import { isIndispensable } from './picks'

export interface DealQuestion {
  deal: MealDeal
  store: Store
  screen: ItemScreen
  /** True: the deal stands on the menu itself, where all of it shows at once. */
  inPage?: boolean
  /** A dish that is in the deal from the start. */
  begin?: { data: MenuItemData; eligibilityGroupId: number }
}

/** A deal while it is put together, in its window or on the menu. */
export class DealCtrl {
  readonly picks: DealPicks
  private readonly state = shallowReactive({ step: 0 })
  private readonly adding = new Busy()
  private readonly choosing = new Busy()
  private readonly offered = computed(() => offeredGroups(this.asked.deal, this.asked.screen.dishInDeal))

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly asked: DealQuestion,
    private readonly added: () => void,
  ) {
    this.picks = new DealPicks(use, this)
    this.begin()
    const menu = () => [this.offered.value, use.modifiers.getSuitableGroups(this.store.id)]
    life.onEnd(watch(menu, () => this.picks.refresh(this.offered.value, this.store.id)))
  }

  get store(): Store {
    return this.asked.store
  }

  get deal(): MealDeal {
    return { ...this.asked.deal, menuItemModifierGroups: this.offered.value.map(({ group }) => group) }
  }

  /** The day for which the order is. */
  get date(): Date {
    return this.asked.screen.date ?? new Date()
  }

  /** The groups that have something now. */
  get groups(): readonly OfferedGroup[] {
    return this.offered.value.filter(({ dishes }) => dishes.length)
  }

  /** The index of the only group that shows; null: all of them show at once. */
  get step(): number | null {
    const isStepped = this.deal.multistep && !this.asked.inPage
    return isStepped ? Math.min(this.state.step, this.groups.length - 1) : null
  }

  get isLastStep(): boolean {
    return this.step === null || this.step === this.groups.length - 1
  }

  get isBusy(): boolean {
    return this.adding.now
  }

  get isViewOnly(): boolean {
    return this.use.stores.isViewOnly(this.store)
  }

  get price(): string {
    return dealPrice(this.use, this)
  }

  get calories(): number {
    return dealCalories(this.use, this)
  }

  /**
   * Whether dishes show their prices: not if the deal has one price for all. In its window, they also don't if the deal
   * takes something off.
   */
  get showsPrices(): boolean {
    const discountType = discountTypeOf(this.deal)
    const { dealPrice: own, none } = MEAL_DEAL_DISCOUNT
    return !this.store.pricesHidden && (this.asked.inPage ? discountType !== own : discountType === none)
  }

  /** The most units of one dish. On the menu, some stores only take different dishes. */
  mostOf({ group }: OfferedGroup): number {
    const isDistinct = this.asked.inPage && this.store.distinctMultiSelectMealDeal
    return isDistinct ? 1 : (group.maxSelection ?? 1)
  }

  move(by: 1 | -1): void {
    this.state.step = Math.max((this.step ?? 0) + by, 0)
  }

  /** Handles a plus on a dish. If people must choose its size or more, its window opens. */
  async more(offered: OfferedGroup, dish: DealDish): Promise<void> {
    if (this.tellsGone(dish)) return
    const { group } = offered
    const before = this.picks.of(group, dish.item.id)
    const { data, isOpen } = before
      ? { data: { ...before, selectedQuantity: before.selectedQuantity + 1 }, isOpen: false }
      : beginDish(this.use, dish, this.store.id)
    if (!this.picks.mayTake(group, data)) return
    if (isOpen) {
      await this.customise(offered, dish)
      return
    }
    this.use.actions.record('tapped on meal deal menuItem', { menuItemId: dish.item.id })
    const adding = new ItemAdding(this.use, this.life, itemPolicies.deal, this.store.id)
    // Two quick taps must not weigh two plates.
    const fit = await this.choosing.run(() => adding.forDeal(data))
    if (fit) this.picks.keep(group, fit)
  }

  /** Handles a minus on a dish. */
  less({ group }: OfferedGroup, pick: MenuItemData): void {
    this.use.actions.record('tapped on decrease menu item', { menuItemId: pick.menuItem.id })
    this.picks.takeBack(group, pick)
  }

  /** Opens a dish in its own window, where people choose it. */
  async customise(offered: OfferedGroup, dish: DealDish): Promise<void> {
    if (this.tellsGone(dish)) return
    const { deal } = this
    const { group } = offered
    this.use.actions.record('tapped on menuItem', { menuItemId: dish.item.id })
    const answer = await this.life.openOne(() => openItemWindow(this.use, this.questionOf(offered, dish)))
    if (!answer) return
    this.use.actions.record('Add to meal deal attempt', { mealDeal: deal.id, menuItem: dish.item.id })
    if (this.picks.mayTake(group, answer.data)) this.picks.keep(group, answer.data)
  }

  /** Opens a dish to read about it, also one that has sold out. Nothing is chosen there. */
  async read(offered: OfferedGroup, dish: DealDish): Promise<void> {
    const question = { ...this.questionOf(offered, dish), detailsOnly: true }
    await this.life.openOne(() => openItemWindow(this.use, question))
  }

  /** Adds the deal, once even after two taps. */
  async add(): Promise<void> {
    const { notices, texts } = this.use
    const { deal, picks } = this
    if (!picks.isComplete) {
      const reason = 'YOU_MUST_SELECT_ALL_REQUIRED_ITEMS_BEFORE_YOU_CAN_ADD_THIS_MEAL_DEAL_TO_THE_BASKET'
      notices.toast(texts.sentence(reason))
    } else if (await this.adding.run(() => addDeal(this.use, this.life, deal, picks.dishes))) this.added()
  }

  /** Chooses what was chosen before, and dishes to which there is no alternative. */
  private begin(): void {
    const { begin, inPage } = this.asked
    const open: (() => unknown)[] = []
    for (const offered of this.offered.value) {
      const { group, dishes } = offered
      const [dish, ...others] = dishes
      if (begin?.eligibilityGroupId === group.eligibilityGroupId) {
        const selectedQuantity = Math.min(begin.data.selectedQuantity, group.maxSelection ?? 1)
        this.picks.keep(group, { ...begin.data, selectedQuantity })
      } else if (dish && !others.length && !isGone(dish) && isIndispensable(this.deal, group)) {
        const { data, isOpen } = beginDish(this.use, dish, this.store.id)
        if (isOpen) open.push(() => this.customise(offered, dish))
        else this.picks.keep(group, { ...data, selectedQuantity: group.minSelection ?? 1 })
      }
    }
    // On the menu itself, no window opens before people tap.
    if (!inPage) this.life.after(WINDOW_OPENS, () => open[0]?.())
  }

  private questionOf({ group }: OfferedGroup, dish: DealDish): ItemQuestion {
    return {
      data: this.picks.of(group, dish.item.id) ?? beginDish(this.use, dish, this.store.id).data,
      policy: itemPolicies.deal,
      screen: this.asked.screen,
      deal: { deal: this.deal, group },
    }
  }

  private tellsGone(dish: DealDish): boolean {
    if (isGone(dish)) this.use.notices.toast(soldOutNotice(this.use, dish.item.name))
    return isGone(dish)
  }
}

/** Milliseconds until the deal's window is in sight. */
const WINDOW_OPENS = 200
