import { computed, shallowReactive } from 'vue'
import { partKey } from '../../catalogue/menu/menuParts'
import type { ItemGroup } from '../../catalogue/menu/itemGroups'
import type { MenuView } from '../../catalogue/menu/MenuView'
import type { Scanned } from '../../catalogue/menu/scannedMenu'
import type { MenuCategory, MenuSubcategory } from '../../catalogue/records/menu'
import type { MealDeal } from '../../catalogue/records/promotions'
import type { Store } from '../../catalogue/records/store'
import { keptPart } from './keptPart'

interface PartsScreen {
  readonly store: Store
  readonly view: MenuView
  readonly menu: { refresh(): void }
}

export const firstPart = () =>
  shallowReactive({
    categoryId: null as number | null,
    /** The part as it was when it was chosen: the menu may change meanwhile. */
    part: null as MenuSubcategory | null,
    /** The only group of the part that shows; null: all. */
    groupId: null as number | null,
    /** What was scanned shows in place of the menu. */
    scanned: null as Scanned | null,
  })

/** Which part of the menu shows: one at a time. */
export class PartsCtrl {
  private readonly shown = computed(() => keptPart(this.parts, this.state.part))
  private readonly grouped = computed(() => (this.part ? this.screen.view.groupsOf(this.part) : []))

  constructor(
    private readonly screen: PartsScreen,
    readonly state = firstPart(),
  ) {}

  /** Whether the parts show as pictures, all in one row. */
  get arePictured(): boolean {
    return this.screen.store.showSubcategoryImagery
  }

  /**
   * Whether the bar above the menu shows. With only one part, there is nothing to choose or to filter. Parts that the
   * filters hide count, too.
   */
  get showsBar(): boolean {
    const served = this.screen.view.unfiltered.flatMap(({ menuSubcategories }) => menuSubcategories)
    return this.arePictured || this.parts.length > 1 || new Set(served.map(partKey)).size > 1
  }

  get categories(): readonly MenuCategory[] {
    return this.arePictured ? [] : this.screen.view.categories
  }

  get category(): MenuCategory | null {
    const { categories } = this
    return categories.find(({ id }) => id === this.state.categoryId) ?? categories[0] ?? null
  }

  get parts(): readonly MenuSubcategory[] {
    return this.arePictured ? this.screen.view.parts : (this.category?.menuSubcategories ?? [])
  }

  get part(): MenuSubcategory | null {
    return this.shown.value
  }

  /** The deal that stands on the page in place of dishes. */
  get deal(): MealDeal | null {
    const isListed = this.screen.store.separateMealDealSubcategories && this.part?.mealDeal
    return (isListed && this.part?.mealDeals?.[0]) || null
  }

  get groups(): readonly ItemGroup[] {
    return this.grouped.value
  }

  get group(): ItemGroup | null {
    return this.groups.find(({ id }) => id === this.state.groupId) ?? null
  }

  /** Shows the first part of a category. Offers that come later stand before it, and don't take its place. */
  chooseCategory({ id, menuSubcategories: [first] }: MenuCategory): void {
    Object.assign(this.state, { categoryId: id, part: first ?? null, groupId: null })
  }

  choose(part: MenuSubcategory): void {
    if (!this.parts.includes(part)) this.state.categoryId = part.menuCategoryId
    Object.assign(this.state, { part, groupId: null })
    this.screen.menu.refresh()
  }

  /** Shows one group of a part; null: all of it. */
  chooseGroup(group: ItemGroup | null): void {
    this.state.groupId = group?.id ?? null
  }

  /** Shows what was scanned; null: the whole menu again. */
  showScanned(scanned: Scanned | null): void {
    this.state.scanned = scanned
    this.startOver()
  }

  /** Goes back to the first part, as after a search or a change of the filters. */
  startOver(): void {
    Object.assign(this.state, { part: null, groupId: null })
  }
}
