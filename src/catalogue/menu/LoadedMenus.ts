import { computed, shallowReactive, shallowRef, type ComputedRef } from 'vue'
import { renew } from '../../foundation/values/copy'
import type { MenuItem, Received, StoreMenu } from '../records/menu'
import { buildMenu } from './buildMenu'
import type { MenuContext } from './menuContext'
import { indexMenu, type EntryOf, type MenuIndex, type MenuTable } from './menuIndex'
import { itemsByLevel } from './menuLookUps'

/** A store's menu as the backend has sent it. */
export interface ReceivedMenu {
  menu: Received<StoreMenu>
  /** Time of the download, which may have been in an earlier run. */
  cachedTime?: number | null
}

/** The menu of a store. It is built when somebody looks at it, and again only after something about it has changed. */
class LoadedMenu {
  private readonly latest = shallowRef<ReceivedMenu>({ menu: [] })
  private readonly sent = computed(() => this.latest.value.menu)
  private readonly built = computed<StoreMenu>(() =>
    this.context.value ? buildMenu(this.sent.value, this.context.value) : [],
  )
  private readonly indexed = computed<MenuIndex>((before) => indexMenu(this.built.value, before))

  private readonly ofLevels = computed(() => itemsByLevel(this.built.value))

  constructor(private readonly context: ComputedRef<MenuContext | null>) {}

  get received(): ReceivedMenu {
    return this.latest.value
  }

  set received({ menu, cachedTime }: ReceivedMenu) {
    this.latest.value = { menu: renew(this.latest.value.menu, menu), cachedTime }
  }

  get menu(): StoreMenu {
    return this.built.value
  }

  get index(): MenuIndex {
    return this.indexed.value
  }

  get itemsByLevel(): ReadonlyMap<number, readonly MenuItem[]> {
    return this.ofLevels.value
  }
}

/** The menus of all stores that came since the app last began to load. */
export class LoadedMenus {
  private readonly byStore = shallowReactive(new Map<number, LoadedMenu>())

  constructor(private readonly contextOf: (storeId: number) => ComputedRef<MenuContext | null>) {}

  of(storeId: number): LoadedMenu | undefined {
    return this.byStore.get(storeId)
  }

  keep(storeId: number, received: ReceivedMenu): void {
    const loaded = this.of(storeId) ?? new LoadedMenu(this.contextOf(storeId))
    loaded.received = received
    this.byStore.set(storeId, loaded)
  }

  get all(): LoadedMenu[] {
    return [...this.byStore.values()]
  }

  /** The first menu with this id in the table. Menus are looked through, and built for it, only until one has it. */
  holding(table: MenuTable, id: Id): LoadedMenu | null {
    for (const loaded of this.byStore.values()) if (loaded.index[table].has(Number(id))) return loaded
    return null
  }

  find<Table extends MenuTable>(table: Table, id: Id): EntryOf<Table> | null {
    return this.holding(table, id)?.index[table].get(Number(id)) ?? null
  }
}

/** An id as callers have it: addresses carry ids as texts, and records may lack them. */
export type Id = number | string | null | undefined
