import type { Services } from '../../foundation/services'
import { defaultModifiers } from '../items/defaultModifiers'
import type { MenuItem, MenuItemLevel } from '../records/menu'
import type { ModifierObject } from '../records/modifiers'
import type { AllergenDisplay, AllergenEntry } from '../records/nutrition'
import { allergenDisplay, cardAllergens, processAllergenArraysForPopup } from './allergens'

type Uses = Pick<Services, 'menus' | 'modifiers' | 'nutrition'>

/** The allergens that cards, windows and the lines of a basket show of a dish. */
export class DishAllergenService {
  constructor(private readonly use: Uses) {}

  /** Of the item as it comes. */
  getAllergensToShow(item: MenuItem): AllergenDisplay {
    const storeId = this.use.menus.getStoreIdOfMenuItem(item)
    const groups = this.use.modifiers.getModifierGroups(storeId ?? NaN)
    return this.getAllergensObject(cardAllergens(item, defaultModifiers(item, groups)), storeId)
  }

  /** Of a line of a basket or an order. Modifiers that nobody knows any more add nothing. */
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

  /** A store shows only what it declares itself. */
  getAllergensObject(entries: readonly AllergenEntry[], storeId?: number | null): AllergenDisplay {
    const { allergenIndex } = this.use.nutrition
    const declared = this.use.nutrition.declaredAllergens(storeId)
    return allergenDisplay(
      allergenIndex,
      declared?.length ? new Set(declared.map(({ id }) => id)) : null,
      entries,
    )
  }

  processAllergenArraysForPopup(
    contained?: readonly (AllergenEntry | number)[],
    maybe?: readonly (AllergenEntry | number)[],
    filter?: Readonly<Record<number, unknown>> | null,
  ) {
    return processAllergenArraysForPopup(this.use.nutrition.allergenIndex, contained, maybe, filter)
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly dishAllergens: DishAllergenService
  }
}
