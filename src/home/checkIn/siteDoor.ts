import type { ScanProfile } from '../../foundation/scanner/CodeScanner'

/** How the scanner reads the QR codes that sites show at their doors. */
export const siteDoor: ScanProfile = {
  log: 'Check-in',
  refusalLog: 'Building Check-in',
  words: {
    title: 'SCAN_QR_CODE',
    scan: 'SCAN_THE_QR_CODE_YOU_HAVE_SEEN___',
    type: 'ENTER_THE_QR_CODE_YOU_HAVE_SEEN___',
  },
}
