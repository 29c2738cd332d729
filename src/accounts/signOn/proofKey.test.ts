/*
 * Checks the proof key against a published example and by its form, and the Microsoft settings for
 * both phone systems.
 */
import { expect, test } from 'vitest'
import { getMsalConfig } from './conditionalAccess'
import { generateCodeChallenge, generatePkce } from './proofKey'

test('the challenge of the example in RFC 7636', async () => {
  expect(await generateCodeChallenge('dBjftJeZ4CVP-mB92K27uhbUJU1p1r_wW1gFWFOEjXk')).toBe(
    'E9Melhoa2OwvFrEMTJguCHaoeK1t8URWbuGJSstw-cM',
  )
})

test('every pair is new and has its form', async () => {
  // One verifier alone could pass by luck; fifty must all differ.
  const pairs = await Promise.all(Array.from({ length: 50 }, generatePkce))
  expect(new Set(pairs.map((pair) => pair.codeVerifier)).size).toBe(50)
  for (const { codeVerifier, codeChallenge } of pairs) {
    expect(codeVerifier).toMatch(/^[\w.~-]{64}$/)
    // 32 bytes of digest take 44 base64 characters, of which the last is padding and is cut off.
    expect(codeChallenge).toMatch(/^[\w-]{43}$/)
  }
})

test('the settings of the Microsoft sign-in follow the phone', () => {
  const settings = (platform: 'android' | 'ios') =>
    getMsalConfig('client', 'tenant', 'https://login.example/', platform)
  // Only Android asks for the broker redirect.
  expect(settings('android').brokerRedirectUri).toBe(true)
  expect(settings('ios').brokerRedirectUri).toBe(false)
  expect(settings('ios').authorities[0]!.authorityUrl).toBe('https://login.example/tenant')
})
