import { CodeScanner, type ScanHost } from '../../foundation/scanner/codeScanner'

const vouchers: ScanHost = {
  log: 'Checkout Coupon',
  words: { title: 'REDEEM_VOUCHER_CODE', scan: 'SCAN_QR_CODE_BARCODE', type: 'ENTER_CODE' },
}

export const scanVoucher = (use: ConstructorParameters<typeof CodeScanner>[0]) =>
  new CodeScanner(use, vouchers).scan()
