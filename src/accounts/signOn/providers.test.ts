/*
 * Checks how a typed address leads to a domain of the map and a domain to its key.
 */
import { describe, expect, it } from 'vitest'
import { resolveSso, signOnDomain, withBuildingProviders } from './providers'

/**
 * An entry with "@" points to another domain: one chain ends at a key, one runs in a circle and
 * one leads nowhere.
 */
const map = {
  '@a.example': '@b.example',
  '@b.example': 'key of b',
  '@north.example': '@south.example',
  '@south.example': '@north.example',
  '@lost.example': '@gone.example',
}

describe('the key of a domain', () => {
  it.each([
    ['@b.example', { name: '@b.example', apiKey: 'key of b' }],
    ['b.example', { name: '@b.example', apiKey: 'key of b' }],
    ['@a.example', { name: '@b.example', apiKey: 'key of b' }],
    ['@north.example', null],
    ['@lost.example', null],
    ['@other.example', null],
    ['', null],
    [null, null],
  ])('%s', (domain, provider) => expect(resolveSso(map, domain)).toEqual(provider))

  it('is none without a map', () => expect(resolveSso(null, '@b.example')).toBeNull())
})

// The domain may stand anywhere in the address. When two occur, the map's order decides, not their
// place in the text.
it.each([
  ['kim@b.example', '@b.example'],
  ['kim@b.example.org', '@b.example'],
  ['Kim@B.Example', '@b.example'],
  ['kim@bb.example', null],
  ['@b.example@a.example', '@a.example'],
  ['', null],
])('%s belongs to %s', (email, domain) => expect(signOnDomain(map, email)).toBe(domain))

it('a site’s own company takes the place of the build’s', () => {
  const providers = [
    { domain: '@b.example', apiKey: 'key of the site' },
    { domain: 'c.example', apiKey: 'no leading @' },
  ]
  const all = withBuildingProviders(map, providers)
  expect(resolveSso(all, '@a.example')?.apiKey).toBe('key of the site')
  expect(signOnDomain(all, 'kim@c.example')).toBe('c.example')
  expect(resolveSso(all, 'c.example')).toBeNull()
})
