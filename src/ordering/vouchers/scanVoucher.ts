/*
 * Runs a code scanner with voucher wording; VoucherCtrl.scan imports it only when scanning starts.
 */
import { CodeScanner } from '../../foundation/scanner/CodeScanner'
import type { Services } from '../../foundation/services'

const words = { title: 'REDEEM_VOUCHER_CODE', scan: 'SCAN_QR_CODE_BARCODE', type: 'ENTER_CODE' } as const

export const scanVoucher = (use: Services, log: string) => new CodeScanner(use, { log, words }).scan()
