import { within } from '../../platform/within'
import type { Services } from '../services'

/** What earlier builds kept as the person's usual way to pay. */
export interface DefaultPayment {
  selectedPaymentType?: 'applePay' | 'googlePay' | 'card'
  selectedCard?: { id?: string | number }
}

/** Milliseconds after which a disk that doesn't answer counts as failed: a database may never open. */
const PATIENCE = 5_000

/** Everything that the app keeps on the phone, encrypted unless it is plainly public. */
export class LocalStorageService {
  /** Encrypting takes longer for longer values, so writes wait for one another to land in the order of the calls. */
  private lastWrite: Promise<unknown> = Promise.resolve()
  private tokenWrite: Promise<void | null> | null = null
  private tokenRead: Promise<string | null> | null = null
  /** How often everything was removed. What was read before that belongs to the customer before. */
  clearings = 0

  constructor(private readonly use: Services) {}

  /** Waits for a token that is being written: asked without it, the backend would refuse the person who has just come. */
  async getLocalToken(): Promise<string | null> {
    const written = this.tokenWrite
    if (written) await written
    // Requests that leave together share one look at the disk.
    this.tokenRead ??= this.find<string>('authToken').finally(() => (this.tokenRead = null))
    const token = await this.tokenRead
    return written === this.tokenWrite ? token : this.getLocalToken()
  }

  /** Resolves with null when the phone can't keep the token, as when its disk is full. */
  setLocalToken(token: string): Promise<void | null> {
    this.tokenRead = null
    this.tokenWrite = this.setCustomData('authToken', token).then(async () =>
      (await this.find('authToken')) === token ? undefined : null,
    )
    return this.tokenWrite
  }

  /** A token that an early build stored unencrypted counts as none. Rejects with false when the disk fails. */
  async localTokenExists(): Promise<boolean> {
    const stored = await this.fromDisk('authToken')
    const token = await this.use.crypto.decryptAESGCM(stored).catch(() => null)
    return token !== null
  }

  /** The value of a key; null: it has none. Rejects with false when the disk fails. */
  async getCustomData<Value = unknown>(key: string): Promise<Value | null> {
    const { clearings } = this
    const stored = await this.fromDisk(key)
    if (stored === null) return null
    const known = await this.use.crypto.read(stored).catch(() => ({ value: stored, outdated: true }))
    if (known.outdated && clearings === this.clearings) await this.setCustomData(key, known.value)
    return known.value as Value
  }

  /** Resolves when the value is written, with null when it can't be encrypted. A failing disk is not reported. */
  async setCustomData(key: string, value: unknown): Promise<void | null> {
    const encrypting = this.use.crypto.encryptAESGCM(value).catch(() => null)
    return this.inOrder(async () => {
      const text = await encrypting
      return text === null ? null : this.use.platform.disk.set(key, text)
    })
  }

  getDefaultPayment(): Promise<DefaultPayment | null> {
    return this.find<DefaultPayment>('defaultPaymentObj')
  }

  getLastVersion(): Promise<string | null> {
    return this.find<string>('lastVersion')
  }

  setLastVersion(version: string): Promise<void | null> {
    return this.setCustomData('lastVersion', version)
  }

  getSelectedPrinter<Printer>(): Promise<Printer | null> {
    return this.find<Printer>('selectedPrinter')
  }

  setSelectedPrinter(printer: unknown): Promise<void | null> {
    return this.setCustomData('selectedPrinter', printer)
  }

  /** A value that isn't encrypted: large public lists would take too long to decrypt. */
  async getPlainData(key: string): Promise<string | null> {
    const stored = await this.fromDisk(key)
    return typeof stored === 'string' ? stored : null
  }

  async setPlainData(key: string, text: string): Promise<void> {
    await this.inOrder(() => this.use.platform.disk.set(key, text))
  }

  async removeData(key: string): Promise<void> {
    await this.inOrder(() => this.use.platform.disk.remove(key))
  }

  /**
   * Removes everything but what lies under the given keys, for a person who signs out: in one write, so that nobody is
   * left with half of another's data. Doesn't wait for the disk.
   */
  clearStorage(kept?: readonly string[]): void {
    this.clearings += 1
    this.tokenRead = null
    void this.inOrder(() => this.use.platform.disk.clear(kept))
  }

  private async fromDisk(key: string): Promise<unknown> {
    try {
      return (await within(PATIENCE, this.use.platform.disk.get(key))) ?? null
    } catch {
      return Promise.reject(false)
    }
  }

  private find<Value>(key: string): Promise<Value | null> {
    return this.getCustomData<Value>(key).catch(() => null)
  }

  private inOrder<Result>(write: () => Promise<Result>): Promise<Result | undefined> {
    const written = this.lastWrite.then(() => within(PATIENCE, write())).catch(() => undefined)
    this.lastWrite = written
    return written
  }
}
