import { nutrientFilters } from '../../catalogue/menu/filters'
import type { MenuFilters } from '../../catalogue/nutrition/menuFilterService'
import type { TextService } from '../../foundation/texts/textService'

/** One filter that is on. */
export interface FilterChip {
  text: string
  /** What is left without it, of all that is set. */
  without: Partial<MenuFilters>
}

interface Named {
  readonly id: number
  readonly name: string
}

export interface ChipNames {
  allergens: readonly Named[]
  dietary: readonly Named[]
  cuisines: readonly Named[]
  /** German stores tell carbon footprints in grams, others in kilograms. */
  inGrams: boolean
  texts: Pick<TextService, 't'>
}

/** `inForce`: those of `saved` that count on this menu. */
export function filterChips(inForce: MenuFilters, saved: MenuFilters, names: ChipNames): FilterChip[] {
  const { calorieThreshold: calories, carbonFootprintThreshold: carbon, nutrientThreshold } = inForce
  const { texts } = names
  const limit = (name: string, most: number) => name + texts.t('COLON') + most
  const chosen = (list: 'allergens' | 'dietary' | 'cuisines', textOf = (name: string) => name) =>
    names[list]
      .filter(({ id }) => inForce[list].includes(String(id)))
      .map(({ id, name }) => ({
        text: textOf(name),
        without: { [list]: saved[list].filter((other) => other !== String(id)) },
      }))
  return [
    ...chosen('allergens', (allergen) => texts.t('NO__ALLERGEN_', { allergen })),
    ...chosen('dietary'),
    ...(calories > 0
      ? [{ text: limit(texts.t('MAX_CALORIES'), calories), without: { calorieThreshold: 0 } }]
      : []),
    ...(carbon > 0
      ? [
          {
            text: limit(texts.t('CARBON_FOOTPRINT'), names.inGrams ? Math.round(carbon * 1000) : carbon),
            without: { carbonFootprintThreshold: 0 },
          },
        ]
      : []),
    ...chosen('cuisines'),
    ...nutrientFilters
      .filter(({ label }) => nutrientThreshold[label] > 0)
      .map(({ label, name }) => ({
        text: limit(texts.t(name), nutrientThreshold[label]),
        without: { nutrientThreshold: { ...saved.nutrientThreshold, [label]: 0 } },
      })),
  ]
}
