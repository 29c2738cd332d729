import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import { steady } from '../../foundation/steady'
import { KeptList } from '../../foundation/storage/KeptList'
import { relabelled } from '../../foundation/texts/relabel'
import { uniqueArray } from '../../foundation/values/lists'
import { anId, aNumber, aText, each, listOf, recordOf } from '../../foundation/values/reader'
import type { Additive, Allergen, CuisineLabel, DietaryLabel } from '../records/nutrition'
import { withCuisinePicture, withPicture } from './labels'
import type { AllergenIndex } from './mergeAllergens'
import { NamedList, ReferenceList } from './ReferenceList'

const allergenReader = recordOf<Allergen>({
  id: anId,
  name: aText,
  'photoFilename?': aText,
  'parentAllergenId?': aNumber,
})
const labelReader = recordOf<DietaryLabel>({
  id: anId,
  name: aText,
  ...each(aText, 'imageFilename?', 'brenmoorPhotoFilename?'),
})

/** Lists to which menus refer by number: allergens, dietary labels, cuisines and additives, in the active language. */
export class NutritionService {
  private readonly dietary: ReferenceList<DietaryLabel>
  private readonly cuisines: ReferenceList<CuisineLabel>
  private readonly additiveList: ReferenceList<Additive>
  private readonly stores = shallowReactive(new Map<number, NamedList<Allergen>>())
  private latest: NamedList<Allergen>
  /** Allergens of all stores, for a start without a network: menus are there then, and almonds must still be nuts. */
  private readonly kept: KeptList<Allergen>

  private readonly allAllergens = steady<AllergenIndex>(() => {
    const { language } = this.use.texts.state
    const kept = this.kept.entries.map((entry) => relabelled(entry, language, ['name']))
    const loaded = [...this.stores.values()].flatMap(({ entries }) => entries)
    return new Map([...kept, ...loaded].map((entry) => [entry.id, entry]))
  })

  constructor(private readonly use: Services) {
    this.latest = new NamedList(use)
    this.kept = new KeptList(
      use,
      'allergens',
      (stored) => listOf(allergenReader).read(stored, () => {}) ?? [],
    )
    use.events.on('userLogOut', () => {
      this.stores.clear()
      this.kept.forget()
    })
    this.dietary = new ReferenceList(use, '/nutrition/dietaryLabels', labelReader, withPicture)
    this.cuisines = new ReferenceList(
      use,
      '/nutrition/cuisines',
      recordOf({ id: anId, name: aText, imageFilePath: aText }),
      (label) => withCuisinePicture(label, use.images.imgUrl),
    )
    this.additiveList = new ReferenceList(use, '/nutrition/additives', recordOf({ id: anId, name: aText }))
  }

  async fetchAllergens(storeId: number): Promise<readonly Allergen[]> {
    this.latest = await this.loadAllergens(storeId)
    return this.latest.entries
  }

  /** Loads a store's list for warnings about what it sells. The list that somebody asked for last stays the latest. */
  async prepareAllergens(storeId: number): Promise<void> {
    void this.kept.read()
    if (!this.declaredAllergens(storeId)) await this.loadAllergens(storeId)
  }

  /** The allergens of a store, asked for once; without a store, those that came last. */
  async allergens(storeId?: number): Promise<readonly Allergen[]> {
    if (storeId === undefined) return this.latest.entries
    return this.stores.get(storeId)?.entries ?? this.fetchAllergens(storeId)
  }

  getAllergens(storeId?: number): readonly Allergen[] {
    return this.stores.get(storeId ?? NaN)?.entries ?? this.latest.entries
  }

  /** The allergens of a store; null until it has told some: then nothing may be left out because of them. */
  declaredAllergens(storeId: number | null | undefined): readonly Allergen[] | null {
    const declared = this.stores.get(storeId ?? NaN)?.entries
    return declared?.length ? declared : null
  }

  /** Allergens of all loaded stores, since a kind and its parent may come with different ones. */
  get allergenIndex(): AllergenIndex {
    return this.allAllergens.value
  }

  getAllergen(id: number): Allergen | undefined {
    return this.allergenIndex.get(id)
  }

  fetchDietaryLabels = () => this.dietary.fetch()
  dietaryLabels = () => this.dietary.load()
  getDietaryLabels = () => this.dietary.entries
  getDietaryLabelIndex = () => this.dietary.byId

  cuisineLabels = () => this.cuisines.load()
  getCuisineLabels = () => this.cuisines.entries

  /** Asks for the cuisines. A refusal leaves none, unlike with the lists above and below. */
  async fetchCuisineLabels(): Promise<readonly CuisineLabel[]> {
    try {
      return await this.cuisines.fetch()
    } catch (error) {
      this.cuisines.keep([])
      throw error
    }
  }

  fetchAdditives = () => this.additiveList.fetch()
  additives = () => this.additiveList.load()
  getAdditives = () => this.additiveList.entries
  getAdditiveIndex = () => this.additiveList.byId
  getAdditive = (id: number) => this.additiveList.byId.get(id)

  /** Saves whether the customer is allergic to something. The customer's record follows. */
  async allergenPreference(allergenId: number, allergic: boolean): Promise<unknown> {
    const { accountBackend, customer } = this.use
    const isKnown = customer.load()?.allergies.some((one) => one.allergenId === allergenId && one.allergic)
    const note = (isAllergic: boolean) => {
      const others = customer.load()?.allergies.filter((one) => one.allergenId !== allergenId) ?? []
      void customer.change({ allergies: [...others, { allergenId, allergic: isAllergic }] })
    }
    // Warnings begin with the tap, and end once the backend knows that nobody needs them.
    if (allergic) note(true)
    try {
      const reply = await accountBackend.post('/nutrition/allergenPreference', { allergenId, allergic })
      note(allergic)
      customer.retrieve().catch(() => {})
      return reply
    } catch (refusal) {
      if (allergic && !isKnown) note(false)
      throw refusal
    }
  }

  private async loadAllergens(storeId: number): Promise<NamedList<Allergen>> {
    const path = '/nutrition/allergensV2'
    const reply = await this.use.accountBackend.ask(path, { storeId }, listOf(allergenReader))
    const known = new NamedList<Allergen>(this.use)
    known.keep(reply)
    this.stores.set(storeId, known)
    this.kept.change((all) => withKinds(all, reply)).catch(() => {})
    return known
  }
}

/** The kept allergens with the received ones. The list stays the same when it says all of that already. */
function withKinds(all: readonly Allergen[], received: readonly Allergen[]): readonly Allergen[] {
  const isKnown = ({ id, parentAllergenId }: Allergen) =>
    all.some((one) => one.id === id && one.parentAllergenId === parentAllergenId)
  return received.every(isKnown) ? all : uniqueArray([...received, ...all], 'id')
}
