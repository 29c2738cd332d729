/*
 * Checks the two pure functions behind the buttons of the sign-in screen with plain objects,
 * without services or a screen.
 */
import { expect, it } from 'vitest'
import { primarySsoList, signInOptions } from './signInOptions'

const allowed = { enableSignInWithApple: true, enableSignInWithGoogle: true, useGuestMode: true }

/** The ways in that show, each by its first letter; `?` for the age question. */
function ways(...facts: Parameters<typeof signInOptions>): string {
  const { requiresAgeConsent, ...options } = signInOptions(...facts)
  // Splitting at With or As turns hasContinueAsGuest into Guest and so into G, the same letter as
  // Google. Their order tells them apart: AGG is Apple, Google, guest.
  const letters = Object.entries(options).map(([name, shows]) => (shows ? name.split(/With|As/)[1]![0]! : ''))
  return letters.join('') + (requiresAgeConsent ? '?' : '')
}

it.each<[string, ...Parameters<typeof signInOptions>]>([
  ['AGEG', allowed, true, {}],
  ['AGE', allowed, false, {}],
  ['E', { enableSignInWithApple: false, enableSignInWithGoogle: false, useGuestMode: false }, true, {}],
  ['EG', allowed, true, { hideSocialLogin: true }],
  ['AGG', allowed, true, { hideEmailLogin: true }],
  ['AGE?', allowed, true, { hideGuestLogin: true, requiresAgeConsent: true }],
])('offers %s', (expected, ...facts) => expect(ways(...facts)).toBe(expected))

it('a site’s company takes over the edition’s button, and others follow it', () => {
  const edition = { domain: '@a.example', apiKey: 'a', name: 'Edition', logoImage: 'img/sso/a.png' }
  const providers = [
    { domain: '@b.example', apiKey: 'b', name: 'B', isPrimary: true },
    { domain: '@a.example', apiKey: 'a', name: 'Site', isPrimary: true, logoUrl: 'site.png' },
    { domain: '@c.example', apiKey: 'c', name: 'C' },
  ]
  // A Map keeps the place of a key that is set again, so company a stays first, now with the
  // site's name and logo. B has no logoUrl and gets an empty image; C isn't primary and drops out.
  expect(primarySsoList(edition, providers, 'https://pictures.example')).toEqual([
    { domain: '@a.example', apiKey: 'a', name: 'Site', logoImage: 'https://pictures.example/sso/site.png' },
    { domain: '@b.example', apiKey: 'b', name: 'B', logoImage: '' },
  ])
  // Without an apiKey the edition has no button.
  expect(primarySsoList({ ...edition, apiKey: undefined }, [], '')).toEqual([])
})
