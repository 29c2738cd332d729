import { reactive } from 'vue'
import type { Store } from '../catalogue/records/store'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'

/** The hearts of stores on a screen. */
export class FavouriteStores {
  /** Stores whose last tap is on its way to the backend: they take no other. */
  readonly saving = reactive(new Set<number>())

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {}

  async change(store: Pick<Store, 'id'>): Promise<void> {
    const { notices, stores, texts } = this.use
    if (this.saving.has(store.id)) return
    this.saving.add(store.id)
    const changed = await stores.updateFavourite(store).catch(() => false)
    this.saving.delete(store.id)
    if (this.life.ended) return
    if (changed) notices.toast(texts.t('SUCCESSFULLY_SAVED_TO_FAVOURITES'))
    else notices.toastFailure('ERROR_CHANGING_FAVOURITES')
  }
}
