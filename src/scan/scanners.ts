import { CodeScanner, type ScanHost } from '../foundation/scanner/codeScanner'

type Uses = ConstructorParameters<typeof CodeScanner>[0]

const shelf: ScanHost = {
  log: 'Scan & Go',
  words: {
    title: 'SCAN_CODE',
    scan: 'PLEASE_SCAN_THE_PRODUCT_BAR_CODE_OR_QR_CODE',
    type: 'ENTER_PRODUCT_CODE_MANUALLY',
  },
}

const scale: ScanHost = {
  log: 'Scan & Go',
  words: { title: 'WEIGH_AND_PAY', scan: 'SCAN_QR_CODE_BARCODE', type: 'WEIGHT' },
}

/** What hangs on shelves, scales and tills. */
export const scanShelf = (use: Uses) => new CodeScanner(use, shelf).scan()

/** The label of a dish that people have before them. */
export const scanScale = (use: Uses) => new CodeScanner(use, scale).scan()
