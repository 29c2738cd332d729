import { computed, shallowReactive, shallowRef } from 'vue'
import type { Services } from '../../foundation/services'
import { renew } from '../../foundation/values/copy'
import { suitableGroups } from '../items/suitableGroups'
import type { Received } from '../records/menu'
import type { Modifier, ModifierGroup } from '../records/modifiers'
import { modifierGroupsReader } from './menuReader'
import { buildModifierGroups } from './modifierGroups'

type ReceivedGroups = Received<ModifierGroup>[]

/** Groups of a store, completed when somebody looks at them, and again when the language changes. */
class LoadedGroups {
  private readonly latest = shallowRef<ReceivedGroups>([])
  private readonly built = computed(() =>
    buildModifierGroups(this.latest.value, this.use.texts.state.language),
  )
  private readonly byId = computed(() => new Map(this.built.value.map((group) => [group.id, group])))
  private readonly modifiersById = computed(
    () => new Map(this.built.value.flatMap(({ modifiers }) => modifiers).map((one) => [one.id, one])),
  )

  private readonly suited = computed(() => suitableGroups(this.byId.value, this.use.dishAllergens.avoided))

  constructor(private readonly use: Services) {}

  set received(received: ReceivedGroups) {
    this.latest.value = renew(this.latest.value, received)
  }

  get list(): readonly ModifierGroup[] {
    return this.built.value
  }

  get groups(): ReadonlyMap<number, ModifierGroup> {
    return this.byId.value
  }

  get suitable(): ReadonlyMap<number, ModifierGroup> {
    return this.suited.value
  }

  get modifiers(): ReadonlyMap<number, Modifier> {
    return this.modifiersById.value
  }
}

/** Groups of modifiers from which people choose in the items of each store. They stay for as long as the app runs. */
export class ModifierService {
  private readonly byStore = shallowReactive(new Map<number, LoadedGroups>())
  private readonly underway = new Set<number>()

  constructor(private readonly use: Services) {}

  /**
   * Asks for a store's groups. Rejects when nobody answers and nothing is stored: an item without its choices couldn't
   * be ordered rightly.
   */
  async retrieveModifierClasses(storeId: number): Promise<readonly ModifierGroup[]> {
    const { build, http } = this.use
    const address = `${build.getCDNServerUrl()}/modifier?storeId=${storeId}`
    const { reply, isNew } = await http.ask(address, modifierGroupsReader, { plainCache: true })
    if (!reply) return Promise.reject('no modifier data')
    const before = this.byStore.get(storeId)
    // Kept groups are never newer than those that are there.
    if (!isNew && before) return before.list
    const loaded = before ?? new LoadedGroups(this.use)
    loaded.received = reply
    this.byStore.set(storeId, loaded)
    return loaded.list
  }

  /** Groups of a store, empty until they are there; the first call asks for them. */
  getModifierClasses(storeId: number): readonly ModifierGroup[] {
    if (!this.byStore.has(storeId)) this.ask(storeId)
    return this.byStore.get(storeId)?.list ?? []
  }

  /** Groups of a store by their ids, as items look for them. */
  getModifierGroups(storeId: number): ReadonlyMap<number, ModifierGroup> {
    return this.byStore.get(storeId)?.groups ?? new Map()
  }

  /** Groups as the customer can choose from them: allergies and the allergen filter make modifiers inactive. */
  getSuitableGroups(storeId: number): ReadonlyMap<number, ModifierGroup> {
    return this.byStore.get(storeId)?.suitable ?? new Map()
  }

  getModifierById(id: number): Modifier | null {
    for (const { modifiers } of this.byStore.values()) if (modifiers.has(id)) return modifiers.get(id)!
    return null
  }

  getModifierGroupByModifierGroupId(id: number): ModifierGroup | null {
    for (const { groups } of this.byStore.values()) if (groups.has(id)) return groups.get(id)!
    return null
  }

  getModifierGroupOfModifier(modifier: Pick<Modifier, 'modifierGroupId'>): ModifierGroup | null {
    return this.getModifierGroupByModifierGroupId(modifier.modifierGroupId)
  }

  getAllModifiers(): ModifierGroup[] {
    return [...this.byStore.values()].flatMap(({ list }) => list)
  }

  private ask(storeId: number): void {
    if (this.underway.has(storeId)) return
    this.underway.add(storeId)
    this.retrieveModifierClasses(storeId)
      .catch(() => {})
      .finally(() => this.underway.delete(storeId))
  }
}
