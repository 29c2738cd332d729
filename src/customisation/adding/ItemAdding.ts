import { modifierObjects } from '../../catalogue/items/chosenModifiers'
import { itemPrice } from '../../catalogue/items/itemPrice'
import { selectedLevel, type MenuItemData } from '../../catalogue/items/menuItemData'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import { ask, toContinue } from '../../ordering/cart/ask'
import type { CartLine } from '../../ordering/cart/cartLine'
import { lineOf } from '../../ordering/cart/lineOf'
import { questionsOf, type Question } from '../../ordering/cart/questions'
import { dailyLimitOf } from '../dailyLimitOf'
import type { ItemScreen } from '../itemScreen'
import type { ItemPolicy } from '../itemPolicy'
import { knowsChoices } from '../knowsChoices'
import { namedLines } from '../recipients/namedLines'
import RecipientsSheet from '../recipients/RecipientsSheet.vue'
import { refusalOf, type Circumstances, type ItemRefusal } from './checks'
import { shelfOffer } from './shelfOffer'
import { tellItemRefusal } from './tellItemRefusal'
import { weigh } from './weigh'

/**
 * `refused`: something is missing or harmful, and people were told: they may choose otherwise. `declined`: they
 * answered another question with no.
 */
export type Outcome = 'added' | 'refused' | 'declined'

/** Milliseconds to wait for the allergens of a store. */
const PATIENCE = 3_000

/** Puts a dish into the basket, after all checks and questions. */
export class ItemAdding {
  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly policy: ItemPolicy,
    private readonly storeId: number,
    private readonly screen: Pick<ItemScreen, 'takeUpBasket'> = {},
  ) {}

  async add(data: MenuItemData): Promise<Outcome> {
    const refusal = this.refusalOf(data)
    if (refusal?.check !== 'choices') this.use.actions.record('Add to cart attempt')
    if (refusal?.check === 'unweighed') {
      const weighed = await this.weigh(data)
      return weighed ? this.add(weighed) : 'refused'
    }
    if (refusal?.check === 'misweighed')
      this.use.actions.record(
        'Scanned weight minus container weight outside valid range',
        { weightInGrams: data.weightInGrams },
        true,
      )
    if (refusal) {
      tellItemRefusal(this.use, refusal)
      return 'refused'
    }
    const declined = await this.askQuestions(data)
    // People have left the screen, and the basket may be another one.
    if (this.life.ended) return 'declined'
    if (declined) return declined === 'allergy' ? 'refused' : 'declined'
    return this.finish(data)
  }

  /** Checks a dish for a deal, and has it weighed if need be. Null: it can't be had, and people were told why. */
  async forDeal(data: MenuItemData): Promise<MenuItemData | null> {
    const refusal = this.refusalOf(data)
    if (refusal?.check === 'unweighed') {
      const weighed = await this.weigh(data)
      return weighed && this.forDeal(weighed)
    }
    if (refusal) tellItemRefusal(this.use, refusal)
    return refusal ? null : data
  }

  /** Asks the questions about a dish. False: one was answered with no. */
  async confirm(data: MenuItemData): Promise<boolean> {
    return (await this.askQuestions(data)) === null && !this.life.ended
  }

  /** Asks the questions about a dish in turn. The result is the one that was answered with no; null: none. */
  private async askQuestions(data: MenuItemData): Promise<Question | null> {
    const { items, nutrition, stores } = this.use
    // Until the store's allergens have come, any dish may count as harmful.
    if (items.allergicTo(data)) await settledWithin(PATIENCE, nutrition.prepareAllergens(this.storeId))
    const price = itemPrice(data)?.selectedItemTotalPrice ?? 0
    const questions = questionsOf(data, { isAllergic: items.allergicTo(data), total: price })
    const dish = {
      item: data.menuItem,
      line: {
        menuItemLevelId: data.selectedLevelId ?? 0,
        modifierObjects: modifierObjects(data.choices, data.selectedModifiers),
      },
      price,
      currency: stores.getStore(this.storeId)?.currency,
    }
    for (const type of questions.filter((question) => this.policy.questions.includes(question))) {
      if (!(await ask(this.use, type, dish)) || this.life.ended) return type
    }
    return null
  }

  private async weigh(data: MenuItemData): Promise<MenuItemData | null> {
    const { actions, notices, texts } = this.use
    const { id: menuItemId } = data.menuItem
    const question = texts.t('THIS_IS_A_WEIGHED_PRODUCT__')
    const isWanted = await notices.confirm(question, texts.t('WEIGHED_PRODUCT'), toContinue)
    actions.record(`Add to cart weighing ${isWanted ? 'confirmed' : 'cancelled'}`, { menuItemId })
    const weighed = isWanted ? await weigh(this.use, data) : null
    return this.life.ended ? null : weighed
  }

  private async finish(data: MenuItemData): Promise<Outcome> {
    const { actions, cart, orderType } = this.use
    const line = lineOf({ ...data, menuItemInstructions: data.menuItemInstructions.trim() })
    if (!line) return 'refused'
    if (data.lineId !== null && !cart.replaceLine(data.lineId, line, data.inDeals)) {
      tellItemRefusal(this.use, { check: 'menu', values: { items: data.menuItem.name } })
      return 'declined'
    }
    if (data.lineId === null) {
      const lines = this.isNamed ? await this.nameUnits(data, line) : [line]
      if (!lines || !(await this.joinsBasket(data))) return 'refused'
      const isEvent = orderType.getOrderType() === ORDER_TYPE.hospitality
      cart.addToCart(lines, this.policy.keepsApart && isEvent)
    }
    actions.record('Add to cart success')
    return 'added'
  }

  /** Takes up the store's basket, and checks the dish again together with what is in it. */
  private async joinsBasket(data: MenuItemData): Promise<boolean> {
    if (!this.screen.takeUpBasket) return true
    await this.screen.takeUpBasket(this.storeId)
    const refusal = this.refusalOf(data)
    if (refusal) tellItemRefusal(this.use, refusal)
    return !refusal && !this.life.ended
  }

  /** Whether people name somebody for each unit. */
  private get isNamed(): boolean {
    const type = this.use.orderType.getOrderType()
    const store = this.use.stores.getStore(this.storeId)
    const isWanted =
      type === ORDER_TYPE.hospitality
        ? store?.showItemRecipientMapHospitality
        : store?.showItemRecipientMapPreOrder
    return !!isWanted && this.policy.namedIn.includes(type)
  }

  private async nameUnits({ menuItem }: MenuItemData, line: CartLine): Promise<CartLine[] | null> {
    const question = { dish: menuItem.name, count: line.quantity }
    const names = await this.life.answerOf(this.use.platform.windows.open(RecipientsSheet, question))
    return names ? namedLines(line, names) : null
  }

  private refusalOf(data: MenuItemData): ItemRefusal | null {
    return refusalOf(data, this.circumstances(data), this.policy.checks)
  }

  private circumstances(data: MenuItemData): Circumstances {
    const { cart, cartTotals, menus, orderType, storeDetails, stores } = this.use
    const level = selectedLevel(data)
    const edited = data.lineId === null ? null : cart.getCartItem(data.lineId)
    const own = edited && edited.menuItemLevelId === level?.id ? edited.quantity - data.inDeals : 0
    return {
      inCart: level ? cartTotals.getNumberOfMenuItemLevelInCart(level.id) - own : 0,
      dailyLimit: dailyLimitOf(this.use, data),
      isOnMenu: !!menus.getMenuItemLevel(level?.id) && knowsChoices(this.use, data.menuItem),
      isComingSoon: storeDetails.isComingSoon(this.storeId),
      shelf: shelfOffer(this.use, data.menuItem),
      isOutOfReach:
        orderType.getOrderType() === ORDER_TYPE.delivery && !stores.getStore(this.storeId)?.hasDelivery,
    }
  }
}
