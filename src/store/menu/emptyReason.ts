/*
 * Tries the causes in order: menus not built yet, dishes that exist but are filtered out, then
 * nothing today.
 */
import type { Services } from '../../foundation/services'
import type { StoreCtrl } from '../StoreCtrl'

/** Why a menu shows nothing. */
export function emptyReason({ menus, texts }: Services, ctrl: StoreCtrl): string {
  const { days, store, view } = ctrl
  const later = texts.t('STAY_TUNED') + texts.t('EXCLAMATION_MARK')
  if (!menus.getMenusBuiltForStore(store.id))
    return `${store.name} ${texts.t('WILL_SOON_BE_LIVE').toLowerCase()}${texts.t('FULL_STOP')}${later}`
  if (view.unfiltered.length) return texts.t('NO_MATCHES_FOUND')
  // An empty reopening text gives way to the general sentence.
  return days.reopening || `${texts.sentence('NO_ITEMS_ARE_AVAILABLE_TODAY')}${later}`
}
