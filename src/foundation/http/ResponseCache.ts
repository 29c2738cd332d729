import type { Services } from '../services'

type Uses = Pick<Services, 'storage'>

/** Encrypted replies stay below this length, so that they are read quickly. */
const encryptedLimit = 100_000

/** The backend's last replies, kept on the phone by address. */
export class ResponseCache {
  /** When each address was last forgotten: another mark for every time. */
  private readonly forgotten = new Map<string, symbol>()

  constructor(private readonly use: Uses) {}

  /** The stored reply; null: there is none. One that can't be read is removed. */
  async read(address: string, plain = false): Promise<{ reply: unknown } | null> {
    const key = keyOf(address)
    const { storage } = this.use
    const text = await (plain ? storage.getPlainData(key) : storage.getCustomData<string>(key)).catch(
      () => null,
    )
    if (text === null) return null
    try {
      const reply: unknown = JSON.parse(text)
      const menu = isMenu(address) ? firstOf(reply) : null
      if (menu) menu.fromPhone = true
      if (plain || !menu?.menuHasNotUpdated) return { reply }
    } catch {
      // Removed below.
    }
    void storage.removeData(key)
    return null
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

  /** Doesn't wait for the disk. A menu learns when it was downloaded, and `sent`. */
  write(address: string, reply: unknown, plain = false, sent?: number): void {
    const key = keyOf(address)
    const { storage } = this.use
    const menu = isMenu(address) ? firstOf(reply) : null
    if (menu) Object.assign(menu, { cachedTime: Date.now(), sentTime: sent })
    if (menu?.menuHasNotUpdated) return
    const text = JSON.stringify(reply)
    if (plain) void storage.setPlainData(key, text)
    else if (text.length < encryptedLimit) void storage.setCustomData(key, text)
    else void storage.removeData(key)
  }
}

export interface MenuReply {
  /** True: the menu is as it was when the phone last asked, so the reply carries none. */
  menuHasNotUpdated?: boolean
  /** When it was downloaded, by the phone's clock, which may have been in an earlier run. */
  cachedTime?: number
  /** When the backend sent it, by its own clock. */
  sentTime?: number
  /** True: the reply is the stored one. */
  fromPhone?: boolean
}

const keyOf = (address: string) => `cache-${address}`

const isMenu = (address: string) => address.includes('/menu/listV4')

function firstOf(reply: unknown): MenuReply | null {
  const first: unknown = Array.isArray(reply) ? reply[0] : null
  return typeof first === 'object' ? first : null
}
