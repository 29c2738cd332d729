export interface Printout {
  /** Of the printer. */
  name: string
  bytes: Uint8Array
}

/** Where the signs for control codes begin. */
const SIGNS = 0x2400

/** What a printer was sent, with control codes as signs that can be seen: ␛ is the one with which commands begin. */
export const visibly = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => String.fromCharCode(byte < 0x20 && byte !== 10 ? SIGNS + byte : byte)).join('')
