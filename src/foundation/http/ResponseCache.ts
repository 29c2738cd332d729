import type { Services } from '../services'

/** Encrypted replies stay below this length, so that they are read quickly. */
const encryptedLimit = 100_000

/** The backend's last replies, kept on the phone by address. */
export class ResponseCache {
  /** When each address was last forgotten: another mark for every time. */
  private readonly forgotten = new Map<string, symbol>()

  constructor(private readonly use: Services) {}

  /** The stored reply; null: there is none. One that can't be read is removed. */
  async read(address: string, plain = false): Promise<{ reply: unknown } | null> {
    const key = keyOf(address)
    const { storage } = this.use
    const text = await (plain ? storage.getPlainData(key) : storage.getCustomData<string>(key)).catch(
      () => null,
    )
    if (text === null) return null
    try {
      return { reply: JSON.parse(text) }
    } catch {
      void storage.removeData(key)
      return null
    }
  }

  /** What is kept under this address no longer holds. Doesn't wait for the disk. */
  forget(address: string): void {
    this.forgotten.set(address, Symbol(address))
    void this.use.storage.removeData(keyOf(address))
  }

  /** The result tells whether the address was forgotten since. */
  watch(address: string): () => boolean {
    const before = this.forgotten.get(address)
    return () => this.forgotten.get(address) !== before
  }

  /** Doesn't wait for the disk. */
  write(address: string, reply: unknown, plain = false): void {
    const key = keyOf(address)
    const { storage } = this.use
    const text = JSON.stringify(reply)
    if (plain) void storage.setPlainData(key, text)
    else if (text.length < encryptedLimit) void storage.setCustomData(key, text)
    else void storage.removeData(key)
  }
}

const keyOf = (address: string) => `cache-${address}`
