/*
 * Checks the encrypted storage with real AES-GCM over a test disk, whose `values` the tests fill
 * and inspect directly to get past the service. Each test starts with a new foundation, so no
 * queued write or shared token read carries over. Several calls are deliberately left without
 * `await`: the overlap of reads, writes and clearings is what those tests are about, and waiting
 * in between would empty them.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { passTime, settled } from '../../../testing/clock'
import { replies, startFoundation } from '../../../testing/foundation'
import { fromBase64, toBase64 } from './base64'

let phone: ReturnType<typeof startFoundation>
beforeEach(() => (phone = startFoundation(replies('{}'))))

/** How early builds stored a value: under the same key, always with the same nonce, which they left out. */
async function earlyForm(value: unknown): Promise<string> {
  const { key, iv } = phone.services.build.settings.storageCipherKeys
  const secret = await crypto.subtle.importKey('raw', fromBase64(key), 'AES-GCM', false, ['encrypt'])
  const text = new TextEncoder().encode(JSON.stringify(value))
  return toBase64(
    new Uint8Array(await crypto.subtle.encrypt({ name: 'AES-GCM', iv: fromBase64(iv) }, secret, text)),
  )
}

test('the same value is never stored as the same text, and reads back', async () => {
  const { storage } = phone.services
  const value = { name: 'Zoë', items: [1, null, '😀'] }
  await storage.setCustomData('a', value)
  await storage.setCustomData('b', value)
  const [a, b] = [...phone.disk.values.values()] as [string, string]
  expect(a).not.toBe(b)
  // Nonce, ciphertext and tag: 12 and 16 bytes around a ciphertext as long as the JSON text. The
  // length is counted in UTF-8 bytes, as `ë` takes two and the emoji four.
  expect(fromBase64(a)).toHaveLength(12 + new TextEncoder().encode(JSON.stringify(value)).length + 16)
  expect([await storage.getCustomData('a'), await storage.getCustomData('b')]).toEqual([value, value])
})

test('what earlier builds stored is read, and rewritten in the present form', async () => {
  const { storage, crypto } = phone.services
  const outdated = await earlyForm('token')
  // Another first character changes the nonce, so the tag no longer fits and the text opens in
  // neither form. It is then taken for a plain value and encrypted as it stands.
  const tampered = (await crypto.encryptAESGCM('token')).replace(/^./, (first) => (first === 'A' ? 'B' : 'A'))
  for (const [stored, read] of [
    [outdated, 'token'],
    ['a plain token', 'a plain token'],
    [{ id: 7 }, { id: 7 }],
    [tampered, tampered],
  ]) {
    phone.disk.values.set('authToken', stored)
    expect(await storage.getLocalToken()).toEqual(read)
    // No waiting is needed here: the read resolves only after its own rewrite.
    const rewritten = phone.disk.values.get('authToken') as string
    expect(rewritten).not.toEqual(stored)
    expect(await crypto.read(rewritten)).toEqual({ value: read, outdated: false })
  }
})

test('a token counts only when it is stored encrypted', async () => {
  const { storage } = phone.services
  expect(await storage.localTokenExists()).toBe(false)
  phone.disk.values.set('authToken', 'a plain token')
  // The check decrypts without rewriting, so the plain token stays plain. A `getLocalToken` before
  // this line would have encrypted it and turned the answer to true.
  expect(await storage.localTokenExists()).toBe(false)
  await storage.setLocalToken('token')
  expect(await storage.localTokenExists()).toBe(true)
  // A stored null decrypts well, but to the same null that stands for a failed decryption.
  await storage.setCustomData('authToken', null)
  expect(await storage.localTokenExists()).toBe(false)
})

test('who asks while a new token is being written gets the new one', async () => {
  const { storage } = phone.services
  await storage.setLocalToken('old')
  storage.clearStorage()
  // This read remembers the write of the old token. When it finds another write in its place at
  // the end, it starts over and waits for that one.
  const before = storage.getLocalToken()
  void storage.setLocalToken('new')
  expect(await Promise.all([before, storage.getLocalToken()])).toEqual(['new', 'new'])
})

test('a look at the disk that began before a sign-out serves nobody after it', async () => {
  const { platform, storage } = phone.services
  await storage.setLocalToken('old')
  const stored = phone.disk.values.get('authToken')
  let answer = () => {}
  const get = vi.spyOn(platform.disk, 'get')
  get.mockImplementationOnce(() => new Promise((resolve) => (answer = () => resolve(stored))))
  const together = [storage.getLocalToken(), storage.getLocalToken()]
  // Both reads first await the finished token write, so the disk is asked only a little later; by
  // then they share one look.
  await settled()
  expect(get).toHaveBeenCalledOnce()

  storage.clearStorage()
  // The clearing let go of the shared look, so this call makes its own and gets its answer while
  // the first is still held back.
  expect(await storage.getLocalToken()).toBeNull()
  answer()
  expect(await Promise.all(together)).toEqual(['old', 'old'])
})

test('writes land in the order of the calls, and nothing outlives the clearing', async () => {
  const { storage } = phone.services
  void storage.setCustomData('basket', 'x'.repeat(2_000_000))
  // Both values start encrypting at once, and the short one may well be ready first. Without the
  // queue, the long one could land last and win.
  await storage.setCustomData('basket', 'short')
  expect(await storage.getCustomData('basket')).toBe('short')

  void storage.setCustomData('basket', 'late')
  storage.clearStorage()
  // Awaiting this write also waits for the two before it, since it is last in the queue.
  await storage.setCustomData('next', 'person')
  expect([...phone.disk.values.keys()]).toEqual(['next'])
})

test('a value of an earlier build, read while a person signs out, is not written back', async () => {
  const { storage } = phone.services
  phone.disk.values.set('authToken', 'a plain token')
  const read = storage.getLocalToken()
  // The disk was asked before this call, so the value still arrives; but `clearings` has gone from
  // 0 to 1 since, which stops the rewrite.
  storage.clearStorage()
  expect(await read).toBe('a plain token')
  expect(phone.disk.values.size).toBe(0)
})

test('a failing disk is told by the two reads that promise it, and by nothing else', async () => {
  const { storage } = phone.services
  phone.disk.failing = true
  await expect(storage.getCustomData('any')).rejects.toBe(false)
  await expect(storage.localTokenExists()).rejects.toBe(false)
  expect(await storage.getLocalToken()).toBeNull()
  await storage.setLocalToken('token')
  phone.disk.failing = false
  // `undefined` has no JSON text, so encrypting fails and the disk is never asked. The empty disk
  // below also shows that the token of the failed write left nothing.
  expect(await storage.setCustomData('any', undefined)).toBeNull()
  expect(phone.disk.values.size).toBe(0)
})

test('a database that never opens has failed after a while, and holds nobody up', async () => {
  const { storage } = phone.services
  const never = () => new Promise<never>(() => {})
  Object.assign(phone.disk, { get: never, set: never })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const outcomes = Promise.allSettled([
    storage.localTokenExists(),
    storage.getLocalToken(),
    storage.setCustomData('basket', 1),
    storage.setLocalToken('token'),
  ])
  // The longest wait is that of `getLocalToken`. The token's write waits 5 seconds for the basket,
  // 5 for itself and 5 for reading back; the restarted read then adds its own 5, which makes 20
  // seconds.
  await passTime(25_000)
  expect(await outcomes).toMatchObject([
    { status: 'rejected', reason: false },
    { value: null },
    { status: 'fulfilled' },
    { value: null },
  ])
})
