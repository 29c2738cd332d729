/*
 * Turns the filters that are on into chips, each with a text and the change that takes it off.
 * Choices give one chip per chosen id, limits give one chip if they are above 0. The changes
 * aren't applied here; whoever holds the chip passes them on.
 */
import { nutrientFilters } from '../../catalogue/menu/filters'
import { withChoice, type ChoiceFilter } from '../../catalogue/nutrition/filterChanges'
import type { FilterChange, MenuFilters } from '../../catalogue/nutrition/MenuFilterService'
import type { TextKey } from '../../foundation/texts/keys'
import type { TextService } from '../../foundation/texts/TextService'
import { calorieLimit, carbonLimit, nutrientLimit, type Limit } from './limits'

/** One filter that is on. */
export interface FilterChip {
  id: string
  text: string
  /** Takes the filter off. */
  without: FilterChange
}

interface Named {
  readonly id: number
  readonly name: string
}

export interface ChipNames extends Record<ChoiceFilter, readonly Named[]> {
  isGermanyStore: boolean
  texts: Pick<TextService, 't'>
}

/** `filters`: what counts on this menu. A filter whose name isn't known yet can be taken off all the same. */
export function filterChips(filters: MenuFilters, names: ChipNames): FilterChip[] {
  const t: TextService['t'] = (...key) => names.texts.t(...key)
  // Filters keep ids as text while the names have numeric ids, hence the `String` in the lookup.
  const choices = (filter: ChoiceFilter, textOf = (name: string) => name): FilterChip[] =>
    filters[filter].map((id) => ({
      id: `${filter}-${id}`,
      text: textOf(names[filter].find((one) => String(one.id) === id)?.name ?? ''),
      without: withChoice(filter, id, false),
    }))
  const limit = (name: TextKey, of: Limit): FilterChip[] => {
    const most = of.read(filters)
    // A limit of 0 is off and gets no chip, so changing it to 0 is what removes it.
    return most > 0 ? [{ id: of.id, text: t(name) + t('COLON') + most, without: of.change(0) }] : []
  }
  // The order here is the order of the chips. `carbonLimit` gets 0 as its heaviest value because
  // only its id, reading and change matter here, not the slider's maximum.
  return [
    ...choices('allergens', (allergen) => t('NO__ALLERGEN_', { allergen })),
    ...choices('dietary'),
    ...limit('MAX_CALORIES', calorieLimit),
    ...limit('CARBON_FOOTPRINT', carbonLimit(0, names.isGermanyStore)),
    ...choices('cuisines'),
    ...nutrientFilters.flatMap((nutrient) => limit(nutrient.name, nutrientLimit(nutrient))),
  ]
}
