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

/** What hangs on shelves, scales and tills. */
export const scanShelf = (use: Uses) => new CodeScanner(use, shelf).scan()
