import { shallowReactive } from 'vue'
import { isOnlyScanned } from '../../catalogue/menu/offer'
import type { MenuItem, MenuItemLevel } from '../../catalogue/records/menu'
import type { Store } from '../../catalogue/records/store'
import { isSpent, type Allowance } from '../../customer/allowance'
import { shownPrice } from '../../catalogue/stores/shownPrice'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import {
  PARTNERS_WITHOUT_ALLOWANCE_BADGES,
  PREPARATION_TIME_COUNTRIES,
} from '../../foundation/settings/clients/menus'
import { checkItemAllowanceEligibility } from '../../ordering/allowances/coverage'
import { dishFacts, type DishFacts } from './dishFacts'

interface CardsScreen {
  readonly store: Store
  readonly orderType: number
  readonly isViewOnly: boolean
  readonly days: { readonly date: Date }
  /** What was scanned shows in place of the menu. */
  readonly parts: { readonly state: { readonly scanned: object | null } }
}

/** A dish as its card shows it. */
interface DishCard {
  item: MenuItem
  facts: DishFacts
  /** True: the dish can only be added by scanning its code. */
  scanned: boolean
}

/** The cards of a store's dishes. Ask only for those in sight, since a menu has thousands. */
export class DishCards {
  private readonly state = shallowReactive({
    allowances: [] as readonly Allowance[],
    hasFreeFirstOrder: false,
  })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: CardsScreen,
  ) {}

  /** Asks what the customer's company or the site pays. The cards show it once it is known. */
  start(): void {
    const { account, allowances, buildings } = this.use
    const order = {
      buildingId: buildings.getBuildingId() ?? 0,
      storeId: this.screen.store.id,
      tradeType: this.screen.orderType,
    }
    const keep = (found: Partial<typeof this.state>) => {
      if (!this.life.ended) Object.assign(this.state, found)
    }
    allowances.getCreditAllowance(order).then(
      (all) => keep({ allowances: all.filter((one) => !isSpent(one)).slice(0, 1) }),
      () => {},
    )
    account.hasDiscountPromotion().then(
      (has) => keep({ hasFreeFirstOrder: has === true }),
      () => {},
    )
  }

  /** Whether the customer's first order pays for this size. */
  isFree({ id }: MenuItemLevel): boolean {
    const sizes = this.use.promotions.getFirstOrderDiscountMenuItemLevels()
    return this.state.hasFreeFirstOrder && sizes.includes(id)
  }

  /** Whether an allowance of the customer is for this size. */
  isCovered({ id }: MenuItemLevel): boolean {
    return this.state.allowances.some(({ validMenuItemLevels }) => validMenuItemLevels.includes(id))
  }

  of(dish: MenuItem): DishCard {
    const { build, buildings, display, menuDisplay, orders, orderTimes, promotions, texts } = this.use
    const { days, isViewOnly, orderType, parts, store } = this.screen
    const { partnerId } = build.settings
    const item = menuDisplay.displayItem(
      dish,
      store,
      orders.getLastFewOrdersMap().get(dish.id)?.modifierObjects,
    )
    const hidesTimes = isViewOnly || !!buildings.getCurrentBuilding().preparationTimesHidden
    const facts = dishFacts(item, {
      texts,
      money: (amount) => shownPrice(this.use, store, amount),
      available: orderTimes.generateMenuItemTimeString(item, days.date, store),
      hidesNotice: hidesTimes,
      hidesPreparationTime: hidesTimes || !PREPARATION_TIME_COUNTRIES[partnerId]?.includes(store.country),
      hidesLoyalty: display.state.loyaltyHidden || isViewOnly,
      basketOffer: promotions.basketOfferOn(item, store),
      itemOffer: promotions.getMenuItemPromotions()[item.id]?.name,
      isFirstOrderFree:
        this.state.hasFreeFirstOrder && promotions.getFirstOrderDiscountMenuItems().includes(item.id),
      isInAllowance:
        !PARTNERS_WITHOUT_ALLOWANCE_BADGES.includes(partnerId) &&
        checkItemAllowanceEligibility({ menuItemId: item.id, menuItemLevelId: -1 }, this.state.allowances),
    })
    return { item, facts, scanned: !parts.state.scanned && isOnlyScanned(item, store, orderType) }
  }
}
