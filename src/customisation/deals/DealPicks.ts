/*
 * Holds the chosen dishes in one reactive map from group id to dishes, and derives from it what is
 * complete and what is ruled out. A tap is first tried with mayTake, which changes nothing and
 * tells people why a dish is refused. Then keep stores it and drops what the new choice rules out.
 * When the menu changes, refresh rebuilds the map from what is still offered.
 */
import { computed, shallowRef } from 'vue'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { MealDeal, MealDealEligibilityGroup } from '../../catalogue/records/promotions'
import type { Services } from '../../foundation/services'
import { soldOutNotice } from '../adding/tellItemRefusal'
import { isSoldOut } from '../choosing/missing'
import { fittedToSize } from '../choosing/sizes'
import type { OfferedGroup } from './dealDishes'
import { isFilled, judged, pickOf, takesSeveral, withoutPick, withPick, type Picks } from './picks'

/** The dishes that people have chosen for a deal, always within its rules. */
export class DealPicks {
  /**
   * Shallow: only a new object in `value` is noticed, so each change replaces the map instead of
   * editing it in place.
   */
  private readonly picks = shallowRef<Picks>({})
  private readonly verdict = computed(() => judged(this.screen.deal, this.picks.value))

  constructor(
    private readonly use: Services,
    private readonly screen: { readonly deal: MealDeal },
  ) {}

  get all(): Picks {
    return this.picks.value
  }

  /** The chosen dishes, in the order of the deal. */
  get dishes(): readonly MenuItemData[] {
    // Goes by the deal's groups, since numeric keys of the map would come out in ascending order.
    const { menuItemModifierGroups: groups } = this.screen.deal
    return groups.flatMap(({ eligibilityGroupId }) => this.all[eligibilityGroupId] ?? [])
  }

  get isComplete(): boolean {
    return this.verdict.value.isComplete
  }

  /** Whether something of this group is still to be chosen. */
  isMissing(group: MealDealEligibilityGroup): boolean {
    return !group.optional && !this.isStruck(group) && !isFilled(this.all, group)
  }

  /** Whether other choices rule this group out. */
  isStruck({ eligibilityGroupId }: MealDealEligibilityGroup): boolean {
    return this.verdict.value.struck.includes(eligibilityGroupId)
  }

  strikeReason({ name: group }: MealDealEligibilityGroup): string {
    const { texts } = this.use
    return texts.sentence('__GROUP__IS_NOT_VALID_WITH_OTHER_SELECTED_ITEMS', { group }).trim()
  }

  of(group: MealDealEligibilityGroup, menuItemId: number): MenuItemData | undefined {
    return pickOf(this.all, group, menuItemId)
  }

  /** Whether the group takes the dish. Else says why it doesn't. */
  mayTake(group: MealDealEligibilityGroup, dish: MenuItemData): boolean {
    const { notices, texts } = this.use
    const picks = withPick(this.all, group, dish)
    // Judges a trial map that isn't stored. If the dish doesn't fit, `picks` is empty, isStruck
    // stays falsy and the "full" text shows, as for a third unit where two fit.
    const isStruck = picks && judged(this.screen.deal, picks).struck.includes(group.eligibilityGroupId)
    if (picks && !isStruck) return true
    const full = `${group.name} ${texts.t('MAXIMUM_AMOUNT_REACHED').toLowerCase()}${texts.t('FULL_STOP')}`
    notices.toast(isStruck ? this.strikeReason(group) : full)
    return false
  }

  /**
   * The dish carries its new total, not an increase. One that doesn't fit changes nothing and
   * gives no notice.
   */
  keep(group: MealDealEligibilityGroup, dish: MenuItemData): void {
    const picks = withPick(this.all, group, dish)
    if (picks) this.picks.value = judged(this.screen.deal, picks).picks
  }

  /** One unit less. */
  takeBack(group: MealDealEligibilityGroup, dish: MenuItemData): void {
    const selectedQuantity = dish.selectedQuantity - 1
    // From 3 units, a group that takes several keeps 2. Any other group loses all 3 at once, and
    // so does a last unit, where 1 - 1 is 0.
    if (selectedQuantity && takesSeveral(group)) this.keep(group, { ...dish, selectedQuantity })
    else this.picks.value = withoutPick(this.all, group, dish.menuItem.id)
  }

  /** Follows a change of the menu: dishes that are gone are taken out, and people are told. */
  refresh(offered: readonly OfferedGroup[], storeId: number): void {
    const { items, notices } = this.use
    const left = offered.map(({ group, dishes }) => {
      const now = (this.all[group.eligibilityGroupId] ?? []).map((data) =>
        fittedToSize(items.refreshMenuItemData(data, storeId)),
      )
      const isLeft = (data: MenuItemData) =>
        !isSoldOut(data) && dishes.some(({ item }) => item.id === data.menuItem.id)
      for (const { menuItem } of now.filter((data) => !isLeft(data)))
        notices.toast(soldOutNotice(this.use, menuItem.name))
      return [group.eligibilityGroupId, now.filter(isLeft)]
    })
    // Built from the offered groups alone, so picks of a group that is no longer offered go too.
    this.picks.value = Object.fromEntries(left) as Picks
  }
}
