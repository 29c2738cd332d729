import { computed, shallowReactive } from 'vue'
import { withChoice, type ChoiceFilter } from '../../catalogue/nutrition/filterChanges'
import { allOf, type FilterChange, type MenuFilters } from '../../catalogue/nutrition/MenuFilterService'
import type { Limit } from './limits'

/** How somebody would like to narrow a menu: nothing of it counts until they save it. */
export class FilterDraft {
  /** Changes by what they change, so that the last one counts. */
  private readonly changes = shallowReactive(new Map<string, FilterChange>())
  private readonly filters = computed(() => ({ ...this.saved, ...this.change(this.saved) }))

  /** `saved` is the owner's record: what arrives there late shows under the changes. */
  constructor(private readonly saved: MenuFilters) {}

  /** All that was touched, and nothing else. */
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
