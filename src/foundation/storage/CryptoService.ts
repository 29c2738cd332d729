import type { Services } from '../services'
import { fromBase64, toBase64 } from './base64'

export const NO_STORAGE_KEY = 'This build has no storage key: `npm start` writes one to .env.local'

const nonceLength = 12
const tagLength = 16

/**
 * Keeps values unreadable on the phone: AES-GCM over their JSON text, with a fresh nonce for each.
 * A stored text is the base64 of nonce, ciphertext and tag. Early builds left the nonce out, as it was always the same.
 */
export class CryptoService {
  private key: Promise<CryptoKey> | undefined

  constructor(private readonly use: Services) {}

  /** Rejects when the value has no JSON text. */
  async encryptAESGCM(value: unknown): Promise<string> {
    const text = JSON.stringify(value) as string | undefined
    if (text === undefined) throw new TypeError('A value without a JSON text can’t be stored')
    const nonce = crypto.getRandomValues(new Uint8Array(nonceLength))
    const cipher = { name: 'AES-GCM', iv: nonce }
    const sealed = await crypto.subtle.encrypt(
      cipher,
      await this.storageKey(),
      new TextEncoder().encode(text),
    )
    const stored = new Uint8Array(nonceLength + sealed.byteLength)
    stored.set(nonce)
    stored.set(new Uint8Array(sealed), nonceLength)
    return toBase64(stored)
  }

  /** Rejects when `stored` was not encrypted under the build's key. */
  async decryptAESGCM(stored: unknown): Promise<unknown> {
    return (await this.read(stored)).value
  }

  /** Decrypts a value, and tells whether it has the form of early builds, so that it can be written anew. */
  async read(stored: unknown): Promise<{ value: unknown; outdated: boolean }> {
    if (typeof stored !== 'string') throw new TypeError('Only texts are encrypted')
    const bytes = fromBase64(stored)
    if (bytes.length >= nonceLength + tagLength) {
      const plain = await this.open(bytes.subarray(nonceLength), bytes.subarray(0, nonceLength)).catch(
        () => null,
      )
      if (plain) return { value: parse(plain), outdated: false }
    }
    const plain = await this.open(bytes, fromBase64(this.use.build.settings.storageCipherKeys.iv))
    return { value: parse(plain), outdated: true }
  }

  private async open(sealed: BufferSource, iv: BufferSource): Promise<ArrayBuffer> {
    return crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await this.storageKey(), sealed)
  }

  private async storageKey(): Promise<CryptoKey> {
    const { key } = this.use.build.settings.storageCipherKeys
    if (!key) throw new Error(NO_STORAGE_KEY)
    this.key ??= crypto.subtle.importKey('raw', fromBase64(key), 'AES-GCM', false, ['encrypt', 'decrypt'])
    return this.key
  }
}

function parse(plain: ArrayBuffer): unknown {
  return JSON.parse(new TextDecoder().decode(plain))
}
