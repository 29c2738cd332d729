/*
 * Asks for a scan, reads a weight from the text and returns the dish with that weight, less its
 * box or plate. A scan without text ends silently, while an unusable weight is first explained in
 * an alert; both give null, so callers need no message of their own.
 */
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import { CodeScanner, type ScanProfile } from '../../foundation/scanner/CodeScanner'
import type { Services } from '../../foundation/services'
import { gramsOnScale, HEAVIEST, readWeight } from '../choosing/scaleLabel'
import { weighed } from '../choosing/weight'

const scale: ScanProfile = {
  log: 'Scan & Go',
  words: { title: 'WEIGH_AND_PAY', scan: 'SCAN_QR_CODE_BARCODE', type: 'WEIGHT' },
}

/** Adds the weight on the label of a scale, which people scan. Null: they didn't, or were told what is wrong. */
export async function weigh(use: Services, data: MenuItemData): Promise<MenuItemData | null> {
  use.actions.record('Scan & Go start scan weigh and pay')
  const text = await new CodeScanner(use, scale).scan()
  if (!text) return null
  use.actions.record('Scan & Go Scan recognised', { code: text })
  const label = readWeight(text)
  // The limit applies to the number as printed, whatever its unit: 5000 kg passes. Without a
  // label, the undefined amount selects the text about an unrecognised code.
  if (!label || label.amount > HEAVIEST) {
    tellWrongLabel(use, label?.amount)
    return null
  }
  const after = weighed(data, gramsOnScale(label, data.menuItem))
  // Only a remainder of 0 or none stops here; a negative one is returned.
  if (after.weightInGrams) return after
  tellWrongLabel(use, 0)
  return null
}

function tellWrongLabel({ notices, texts }: Services, weight?: number): void {
  const reason =
    weight === undefined
      ? texts.sentence('THE_CODE_CANNOT_BE_RECOGNISED')
      : texts.t('INVALID_WEIGHT__WEIGHT__MESSAGE', { weight })
  const advice = texts.sentence('PLEASE_TRY_AGAIN_OR_CONTACT_CUSTOMER_SUPPORT')
  void notices.alert(`${reason} ${advice}`, texts.title('SCAN_UNSUCCESSFUL'))
}
