import type { Services } from '../foundation/services'
import type { ReferencesCtrl } from '../ordering/codes/ReferencesCtrl'
import type { PlaceCtrl } from '../ordering/places/PlaceCtrl'
import type { TimeCtrl } from '../ordering/times/TimeCtrl'
import type { NextStep } from '../payment/foot/footHost'

/** What somebody has to choose before they can pay; null: nothing. */
export function nextStep(
  { texts }: Pick<Services, 'texts'>,
  { place, references, time }: { place: PlaceCtrl; references: ReferencesCtrl; time: TimeCtrl },
): NextStep | null {
  const { address, missing, point, table } = place
  if (!place.state.isOpen) return null
  if (missing === 'point') return { text: point.text, run: () => void point.change() }
  if (missing === 'table') return { text: texts.t('CHOOSE_TABLE'), run: () => void table.change() }
  if (missing === 'address') {
    const text = texts.t(address.state.saved.length ? 'CHOOSE_DELIVERY' : 'ADD_NEW_ADDRESS')
    return { text, run: () => void address.change() }
  }
  const hasTime = time.isAwaited || (time.text && !time.obstacle)
  if (!hasTime && !time.isFixed) return { text: texts.t('CHANGE_TIME'), run: () => void time.change() }
  if (references.areMissing)
    return { text: texts.t('FILL_IN_ORDER_REFERENCES'), run: () => void references.open() }
  return null
}
