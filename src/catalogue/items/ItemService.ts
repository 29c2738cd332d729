import type { Services } from '../../foundation/services'
import type { MenuItem } from '../records/menu'
import type { Modifier, ModifierObject } from '../records/modifiers'
import { allergicTo, avoidedBy, avoidedIn, avoidedParts, type AllergyCheck } from './allergicTo'
import { configuredItem, type ConfiguredItem, type ItemReference } from './configuredItem'
import { eligibleMealDeals, type EligibleMealDeal } from './eligibleMealDeals'
import { processMenuItemIngredients } from './ingredients'
import { refreshMenuItemData, setupMenuItemData, type ItemStart, type MenuItemData } from './menuItemData'
import { setupModifierData, type ModifierData } from './modifierData'
import { canMeetChoices } from './suitableGroups'

interface ChosenLevel {
  menuItemLevelId: number
  modifierObjects: readonly ModifierObject[]
}

/** Opens items, and works out what follows from the choices made in them. The answers follow language and lists. */
export class ItemService {
  constructor(private readonly use: Services) {}

  setupMenuItemData(menuItem: MenuItem, storeId: number, start?: ItemStart): MenuItemData {
    const { modifiers, stores } = this.use
    return setupMenuItemData(
      menuItem,
      stores.getStore(storeId) ?? null,
      modifiers.getSuitableGroups(storeId),
      start,
    )
  }

  /** Puts the open item on the menu as it is now, with the same choices. */
  refreshMenuItemData(data: MenuItemData, storeId: number): MenuItemData {
    const { menus, modifiers } = this.use
    const menuItem = menus.getMenuItem(data.menuItem.id) ?? data.menuItem
    return refreshMenuItemData(data, menuItem, modifiers.getSuitableGroups(storeId))
  }

  configuredItem(data: MenuItemData, storeId: number): ConfiguredItem {
    return configuredItem(data, this.referenceOf(storeId))
  }

  eligibleMealDeals(menuItem: MenuItem, storeId: number): EligibleMealDeal[] {
    return eligibleMealDeals(menuItem, this.use.promotions.getMealDeals(storeId))
  }

  /** The ingredients, which are markup from outside: show them through the sanitising binding. */
  processMenuItemIngredients(menuItem: MenuItem, storeId: number): string {
    const { allergens, declaredAllergens: declared } = this.referenceOf(storeId)
    return processMenuItemIngredients(menuItem, declared ?? allergens)
  }

  setupModifierData(modifier: Modifier, storeId: number): ModifierData {
    const group = this.use.modifiers.getModifierGroupOfModifier(modifier)
    return setupModifierData(modifier, group, this.referenceOf(storeId))
  }

  /** Allergens of which the customer is warned. */
  get avoidedAllergens(): readonly number[] {
    return avoidedBy(this.checkFor(null))
  }

  /** Whether to warn the customer before the item goes into the basket. */
  allergicTo(data: MenuItemData): boolean {
    const storeId = this.use.menus.getStoreIdOfMenuItem(data.menuItem)
    return allergicTo(data, this.checkFor(storeId)) || this.hasLostChoice(data.menuItem, storeId ?? NaN)
  }

  /** Ids of the avoided allergens in a line; null: nobody can tell. */
  avoidedIn(line: ChosenLevel): readonly number[] | null {
    const { menus, modifiers } = this.use
    const level = menus.getMenuItemLevel(line.menuItemLevelId)
    return avoidedIn(
      level,
      line.modifierObjects,
      (id) => modifiers.getModifierById(id),
      this.checkFor(menus.getStoreIdOfMenuItemLevel(level)),
    )
  }

  /** Names of the avoided allergens in a line, and of the parts that bring them. Empty: nobody can tell. */
  avoidedParts({ menuItemLevelId, modifierObjects }: ChosenLevel): ReturnType<typeof avoidedParts> {
    const { menus, modifiers } = this.use
    const level = menus.getMenuItemLevel(menuItemLevelId)
    const chosen = modifierObjects.flatMap(({ modifierId }) => modifiers.getModifierById(modifierId) ?? [])
    return avoidedParts(level, chosen, this.checkFor(menus.getStoreIdOfMenuItemLevel(level)))
  }

  /**
   * Whether allergies have left nothing to choose where something must be: the kitchen would take what it always takes.
   */
  private hasLostChoice(menuItem: MenuItem, storeId: number): boolean {
    const { modifiers } = this.use
    const [all, suitable] = [modifiers.getModifierGroups(storeId), modifiers.getSuitableGroups(storeId)]
    return this.avoidedAllergens.length > 0 && !canMeetChoices(menuItem, all, suitable)
  }

  private checkFor(storeId: number | null): AllergyCheck {
    const { build, customer, nutrition } = this.use
    return {
      allergies: customer.load()?.allergies ?? [],
      allergens: nutrition.allergenIndex,
      isComplete: nutrition.declaredAllergens(storeId) !== null,
      partnerId: build.settings.partnerId,
    }
  }

  private referenceOf(storeId: number): ItemReference {
    const { dishAllergens, nutrition, stores, texts } = this.use
    return {
      store: stores.getStore(storeId) ?? null,
      texts,
      allergens: nutrition.allergenIndex,
      declaredAllergens: dishAllergens.declaredAt(storeId),
      additives: nutrition.getAdditiveIndex(),
      dietaryLabels: nutrition.getDietaryLabelIndex(),
    }
  }
}
