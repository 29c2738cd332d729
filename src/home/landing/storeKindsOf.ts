/*
 * Sums up a site's stores in flags that the landing sections and the wallet read.
 */
import type { Store } from '../../catalogue/records/store'

export type StoreKinds = ReturnType<typeof storeKindsOf>

/** What the stores of a site offer together. */
export function storeKindsOf(
  stores: readonly Pick<Store, 'hasViewOnly' | 'hasHospitality' | 'hasOfficeCollection'>[],
) {
  // Without stores this is false, and so is allStoresAreViewOnly: the two aren't opposites.
  const hasAtLeastOneOrderStore = stores.some((store) => !store.hasViewOnly)
  return {
    hasAtLeastOneOrderStore,
    allStoresAreViewOnly: stores.length > 0 && !hasAtLeastOneOrderStore,
    hasAtLeastOneViewStore: stores.some((store) => store.hasOfficeCollection && store.hasViewOnly),
    showHospitalityButton: stores.some((store) => store.hasHospitality),
  }
}
