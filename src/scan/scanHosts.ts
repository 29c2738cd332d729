import type { ScanHost } from '../foundation/scanner/codeScanner'

/** What hangs on shelves, scales and tills. */
export const shelfCodes: ScanHost = {
  log: 'Scan & Go',
  words: {
    title: 'SCAN_CODE',
    scan: 'PLEASE_SCAN_THE_PRODUCT_BAR_CODE_OR_QR_CODE',
    type: 'ENTER_PRODUCT_CODE_MANUALLY',
  },
}

/** For a dish that people have before them. */
export const scaleLabels: ScanHost = {
  log: 'Scan & Go',
  words: { title: 'WEIGH_AND_PAY', scan: 'SCAN_QR_CODE_BARCODE', type: 'WEIGHT' },
}
