import { shallowReactive } from 'vue'
import { partKey } from '../../catalogue/menu/menuParts'
import type { MenuView } from '../../catalogue/menu/menuView'
import type { MenuCategory, MenuSubcategory } from '../../catalogue/records/menu'
import type { Store } from '../../catalogue/records/store'

interface Host {
  readonly store: Store
  readonly view: MenuView
}

/** Which part of the menu shows: one at a time. */
export class PartsCtrl {
  private readonly state = shallowReactive({
    categoryId: null as number | null,
    /** As it was when it was chosen: the menu may change meanwhile. */
    part: null as MenuSubcategory | null,
  })

  constructor(private readonly host: Host) {}

  get categories(): readonly MenuCategory[] {
    return this.host.store.showSubcategoryImagery ? [] : this.host.view.categories
  }

  get category(): MenuCategory | null {
    const { categories } = this
    return categories.find(({ id }) => id === this.state.categoryId) ?? categories[0] ?? null
  }

  get parts(): readonly MenuSubcategory[] {
    return this.category?.menuSubcategories ?? this.host.view.parts
  }

  /** The one that was chosen; when that has gone, what takes its place on another day, else the first. */
  get part(): MenuSubcategory | null {
    const { part } = this.state
    const { parts } = this
    return (
      (part &&
        (parts.find((one) => partKey(one) === partKey(part)) ??
          parts.find(({ commonMenuId }) => commonMenuId && commonMenuId === part.commonMenuId))) ??
      parts[0] ??
      null
    )
  }

  chooseCategory({ id }: MenuCategory): void {
    Object.assign(this.state, { categoryId: id, part: null })
  }

  choose(part: MenuSubcategory): void {
    this.state.part = part
  }

  /** Somebody looks for something else: what fits stands at the beginning. */
  startOver(): void {
    this.state.part = null
  }
}
