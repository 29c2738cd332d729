/*
 * Decides from a stored record whether to open a full chooser, and turns its answer into a part or
 * null. A skip is merged into the record that was read at the start, then stored.
 */
import { VIRTUAL_SUBCATEGORY } from '../../catalogue/menu/displayMenu'
import type { MenuSubcategory } from '../../catalogue/records/menu'
import type { Store } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import PartChooser from './PartChooser.vue'
import { isSkipped, withSkipped, type SkippedChoices } from './skippedChoice'

const KEY = 'skipSubcategories'

interface Menu {
  store: Store
  parts: readonly MenuSubcategory[]
}

/** Lets people choose a part before they see the menu, unless they have skipped that before. Null: they chose none. */
export async function offerParts(
  { platform, storage }: Services,
  life: Lifetime,
  { store, parts }: Menu,
): Promise<MenuSubcategory | null> {
  // A failed read counts as nothing skipped, so people are asked again.
  const skipped = await storage.getCustomData<SkippedChoices>(KEY).catch(() => null)
  if (isSkipped(skipped, store.id, parts) || life.ended) return null
  // Only the chooser leaves this part out: the key of a skip is made from `parts`, both when read
  // and when written.
  const shown = parts.filter(({ id }) => id !== VIRTUAL_SUBCATEGORY.buyAgain)
  if (!shown.length) return null
  const choice = await life.openOne(() =>
    platform.windows.open(PartChooser, { name: store.name, parts: shown }, { full: true }),
  )
  if (choice !== 'skip') return choice ?? null
  await storage.setCustomData(KEY, withSkipped(skipped, store.id, parts))
  return null
}
