import { computed, shallowReactive } from 'vue'
import { withChoice, type ChoiceFilter } from '../../catalogue/nutrition/filterChanges'
import { allOf, type FilterChange, type MenuFilters } from '../../catalogue/nutrition/MenuFilterService'
import type { Limit } from './limits'

/** The filters while people are changing them. The changes count once they are saved. */
export class FilterDraft {
  /** The last change of each choice and each limit. */
  private readonly changes = shallowReactive(new Map<string, FilterChange>())
  private readonly filters = computed(() => ({ ...this.saved, ...this.change(this.saved) }))

  /** `saved`: the filters as they are now. What arrives there late shows, too, unless it was changed here. */
  constructor(private readonly saved: MenuFilters) {}

  /** All changes as one. What wasn't touched isn't in it. */
  get change(): FilterChange {
    return allOf([...this.changes.values()])
  }

  chosen(filter: ChoiceFilter): readonly string[] {
    return this.filters.value[filter]
  }

  toggle(filter: ChoiceFilter, id: string): void {
    this.changes.set(`${filter}-${id}`, withChoice(filter, id, !this.chosen(filter).includes(id)))
  }

  valueOf(limit: Limit): number {
    return limit.read(this.filters.value)
  }

  setLimit(limit: Limit, value: number): void {
    this.changes.set(limit.id, limit.change(value))
  }
}
