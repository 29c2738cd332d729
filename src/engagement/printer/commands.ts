/** The commands for printers, which stand between the words of a ticket. Each character is sent as one byte. */
const ESC = '\x1b'

/** The language of receipt printers, which cut the paper. */
export const escPos = {
  bold: (text: string) => `${ESC}E\x01${text}${ESC}E\0`,
  wrap: (ticket: string) => `${ESC}@${ticket}\n\x1dVB\x80`,
}

/** Height of the usual text on a label, in dots. */
const ORDINARY = 42

const size = (dots: number) => `${ESC}X\0${String.fromCharCode(dots)}\0`

/** The language of label printers. */
export const escP = {
  bold: (text: string) => `${ESC}E${text}${ESC}F`,
  sized: (dots: number, text: string) => size(dots) + text + size(ORDINARY),
  /** A code for scanners, with its letters below. */
  barcode: (code: string) => `${ESC}iTaR1h\xff\0w2B${code.replaceAll(/[\\\n]/g, '')}\\\\\\`,
  wrap: (ticket: string) =>
    [
      // Chooses this set of commands, resets the printer, and sets upright pages and the typeface.
      `${ESC}ia\0${ESC}@${ESC}iL\0${ESC}k\x0b`,
      `${ESC}iXX2\x02\0*\0${ESC} \0\n\n`,
      ticket,
      '\x0c',
    ].join(''),
}

export const bytesOf = (ticket: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(ticket, (letter) => letter.charCodeAt(0))
