import { CodeScanner } from '../../foundation/scanner/CodeScanner'

const words = { title: 'REDEEM_VOUCHER_CODE', scan: 'SCAN_QR_CODE_BARCODE', type: 'ENTER_CODE' } as const

export const scanVoucher = (use: ConstructorParameters<typeof CodeScanner>[0], log: string) =>
  new CodeScanner(use, { log, words }).scan()
