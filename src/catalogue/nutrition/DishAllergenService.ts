import { computed } from 'vue'
import type { Services } from '../../foundation/services'
import { defaultModifiers } from '../items/defaultModifiers'
import { declaredAllergens, isDeclaredBy, type DeclaredAllergens } from '../items/itemAllergens'
import type { MenuItem, MenuItemLevel } from '../records/menu'
import type { ModifierObject } from '../records/modifiers'
import type { AllergenDisplay, AllergenEntry } from '../records/nutrition'
import { avoidance, type Avoids } from './avoidance'
import { allergenDisplay, cardAllergens, processAllergenArraysForPopup } from './allergens'

/** Allergens of a dish as cards, windows and the lines of a basket show them. */
export class DishAllergenService {
  private readonly hiddenAllergies = computed(() => {
    const { allergies = [], displayAllergenControl } = this.use.customer.load() ?? {}
    if (displayAllergenControl) return []
    return allergies.filter(({ allergic }) => allergic).map(({ allergenId }) => allergenId)
  })
  private readonly hidden = computed(() =>
    avoidance(this.use.nutrition.allergenIndex, this.hiddenAllergies.value),
  )
  private readonly all = computed(() =>
    avoidance(
      this.use.nutrition.allergenIndex,
      this.hiddenAllergies.value,
      this.use.menuFilters.getChosenAllergens(),
    ),
  )

  constructor(private readonly use: Services) {}

  /** Test for what the customer is allergic to and wants hidden; null: nothing. */
  get allergic(): Avoids | null {
    return this.hidden.value
  }

  /** Test for hidden allergies, and for what the customer filters out; null: nothing. */
  get avoided(): Avoids | null {
    return this.all.value
  }

  /** Allergens to show of an item as it comes. */
  getAllergensToShow(item: MenuItem): AllergenDisplay {
    const storeId = this.use.menus.getStoreIdOfMenuItem(item)
    return this.getAllergensObject(this.entriesOf(item, storeId), storeId)
  }

  /** All known allergens of an item as it comes, declared or not: quick enough for a whole menu. */
  entriesOf(item: MenuItem, storeId: number | null): AllergenEntry[] {
    const groups = this.use.modifiers.getSuitableGroups(storeId ?? NaN)
    return cardAllergens(item, defaultModifiers(item, groups))
  }

  /** Allergens to show of a line of a basket or an order. Modifiers that nobody knows any more add nothing. */
  getAllergensToShowCartItem(
    level: MenuItemLevel | null | undefined,
    modifierObjects: readonly Pick<ModifierObject, 'modifierId'>[],
  ): AllergenDisplay {
    if (!level) return this.getAllergensObject([])
    const modifiers = modifierObjects.flatMap(
      ({ modifierId }) => this.use.modifiers.getModifierById(modifierId)?.allergens ?? [],
    )
    const storeId = this.use.menus.getStoreIdOfMenuItemLevel(level)
    return this.getAllergensObject([...level.allergens, ...modifiers], storeId)
  }

  /** Allergens to show of these entries. A store shows only what it declares itself. */
  getAllergensObject(entries: readonly AllergenEntry[], storeId?: number | null): AllergenDisplay {
    const declared = entries.filter(isDeclaredBy(this.declaredAt(storeId)))
    return allergenDisplay(this.use.nutrition.allergenIndex, declared)
  }

  declaredAt(storeId: number | null | undefined): DeclaredAllergens {
    const { build, nutrition, stores } = this.use
    const store = stores.getStore(storeId ?? NaN) ?? null
    return declaredAllergens(nutrition.declaredAllergens(storeId), build.settings.partnerId, store)
  }

  processAllergenArraysForPopup(
    contained?: readonly (AllergenEntry | number)[],
    maybe?: readonly (AllergenEntry | number)[],
    filter?: Readonly<Record<number, unknown>> | null,
  ) {
    return processAllergenArraysForPopup(this.use.nutrition.allergenIndex, contained, maybe, filter)
  }
}
