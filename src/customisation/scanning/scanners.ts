import { CodeScanner, type ScanProfile } from '../../foundation/scanner/CodeScanner'
import type { Services } from '../../foundation/services'
import { findOnMenus } from './findOnMenus'
import { readScannedCode } from './scannedCode'

const shelf: ScanProfile = {
  log: 'Scan & Go',
  words: {
    title: 'SCAN_CODE',
    scan: 'PLEASE_SCAN_THE_PRODUCT_BAR_CODE_OR_QR_CODE',
    type: 'ENTER_PRODUCT_CODE_MANUALLY',
  },
}

/** Scans codes on shelves, scales and tills. A typed code that the store knows is taken without a further tap. */
export const scanShelf = (use: Services, storeId: number) =>
  new CodeScanner(use, { ...shelf, knows: (text) => isKnown(use, text, storeId) }).scan()

function isKnown(use: Services, text: string, storeId: number): boolean {
  const code = readScannedCode(text)
  if ('codes' in code) return false
  return code.kind === 'tillBasket' || findOnMenus(use, code, storeId) !== null
}

const fridge: ScanProfile = {
  log: 'Selecta',
  words: { title: 'SCAN_CODE', scan: 'SCAN_THE_CODE_ON_THE_FRIDGE___', type: 'ENTER_PRODUCT_CODE_MANUALLY' },
}

/** Scans the code that opens a vending fridge. */
export const scanFridge = (use: Services) => new CodeScanner(use, fridge).scan()
