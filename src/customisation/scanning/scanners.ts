import { CodeScanner, type ScanProfile } from '../../foundation/scanner/CodeScanner'
import type { Services } from '../../foundation/services'
import { findOnMenus } from './findOnMenus'
import { readScannedCode } from './scannedCode'

type Uses = ConstructorParameters<typeof CodeScanner>[0]

const shelf: ScanProfile = {
  log: 'Scan & Go',
  words: {
    title: 'SCAN_CODE',
    scan: 'PLEASE_SCAN_THE_PRODUCT_BAR_CODE_OR_QR_CODE',
    type: 'ENTER_PRODUCT_CODE_MANUALLY',
  },
}

/** Scans codes on shelves, scales and tills. A typed code that the store knows is taken without a further tap. */
export const scanShelf = (use: Uses & Pick<Services, 'menus'>, storeId: number) =>
  new CodeScanner(use, { ...shelf, knows: (text) => isKnown(use, text, storeId) }).scan()

function isKnown(use: Pick<Services, 'menus'>, text: string, storeId: number): boolean {
  const code = readScannedCode(text)
  if ('codes' in code) return false
  return code.kind === 'tillBasket' || findOnMenus(use, code, storeId) !== null
}

const fridge: ScanProfile = {
  log: 'Selecta',
  words: { title: 'SCAN_CODE', scan: 'SCAN_THE_CODE_ON_THE_FRIDGE___', type: 'ENTER_PRODUCT_CODE_MANUALLY' },
}

/** Scans the code that opens a vending fridge. */
export const scanFridge = (use: Uses) => new CodeScanner(use, fridge).scan()
