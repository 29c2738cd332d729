export interface Printout {
  /** Name of the printer. */
  name: string
  bytes: Uint8Array
}

/** Number at which the signs for control codes begin. */
const SIGNS = 0x2400

/**
 * Bytes for a printer as text, with control codes as signs that can be seen: ␛ is the one with which commands begin.
 */
export const visibly = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => String.fromCharCode(byte < 0x20 && byte !== 10 ? SIGNS + byte : byte)).join('')
