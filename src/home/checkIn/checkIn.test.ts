/*
 * Checks the rules of checking in as plain functions, with literal data in place of a backend. An
 * answer is first reduced to a site, whose id then decides the outcome. The rest covers how found
 * sites become suggestions and how arrow keys move through rows.
 */
import { describe, expect, it } from 'vitest'
import { decideCheckIn, normaliseFindResult } from './decideCheckIn'
import { nextRow } from './rowKeys'
import { suggestionsOf } from './suggestions'

// `typeof null` is "object", so null isn't wrapped as a bare id is; the optional reads then end at
// "-1".
it.each([
  [{ buildingId: 4, verificationNeeded: true, guestOnly: true }, ['4', true, true]],
  [{ buildingId: -1 }, ['-1', false, false]],
  [7, ['7', false, false]],
  ['7', ['7', false, false]],
  ['-1', ['-1', false, false]],
  [null, ['-1', false, false]],
])('reads the answer %j', (answer, [buildingId, verificationNeeded, guestOnly]) => {
  expect(normaliseFindResult(answer)).toEqual({ buildingId, verificationNeeded, guestOnly })
})

// Order matters where two refusals apply: "-1" while site 4 is locked gives "otherSite", not
// "unknownCode".
it.each([
  ['4', { lockedId: null, joinedIds: [1] }, 'checkIn'],
  ['4', { lockedId: 4, joinedIds: [1] }, 'checkIn'],
  ['1', { lockedId: 4, joinedIds: [1] }, 'otherSite'],
  ['-1', { lockedId: 4, joinedIds: [] }, 'otherSite'],
  ['1', { lockedId: null, joinedIds: [2, 1] }, 'alreadyJoined'],
  ['-1', { lockedId: null, joinedIds: [1] }, 'unknownCode'],
] as const)('site %s with %j: %s', (buildingId, context, decision) => {
  const site = { buildingId, verificationNeeded: false, guestOnly: false }
  expect(decideCheckIn(site, context)).toBe(decision)
  // Verification only replaces a plain check-in; refusals come first.
  const verified = decideCheckIn({ ...site, verificationNeeded: true }, context)
  expect(verified).toBe(decision === 'checkIn' ? 'verify' : decision)
})

describe('a site with a code', () => {
  const found = [{ id: 4, name: 'Longshore Société', searchVisibility: 2, logoImage: 'glass.webp' }]

  // "societe" is within "LONGSHORESOCIETE", so the site stays locked; "77031" isn't, so it
  // unlocks.
  it.each([
    ['was found by a part of its name', 'lon', { locked: true, unlocked: false }],
    ['was found without its accents', 'societe', { locked: true, unlocked: false }],
    ['was found by its code', '77031', { locked: false, unlocked: true }],
    ['was found by the place of the phone', null, { locked: true, unlocked: false }],
  ])('%s', (_how, search, lock) => {
    expect(suggestionsOf(found, search, 'https://pictures')).toMatchObject([
      { ...lock, logoUrl: 'https://pictures/buildings/logos/glass.webp' },
    ])
  })

  it('needs none where anybody may join, and shows what there is of an address', () => {
    const open = (lines: object) => suggestionsOf([{ id: 1, name: 'Mill', ...lines }], '10417', '')[0]
    expect(open({})).toMatchObject({ locked: false, unlocked: false, address: undefined })
    expect(open({ addressLineOne: '3 Mill Lane', addressLineTwo: 'Bath' })?.address).toBe('3 Mill Lane, Bath')
    expect(open({ addressLineTwo: 'Bath' })?.address).toBe('Bath')
  })
})

it('the arrow keys go round the rows by way of none', () => {
  // Of two rows, down from 1 gives 2, past the end, hence -1; up from -1 gives -2, hence the last
  // row, 1.
  const walk = (key: 'ArrowDown' | 'ArrowUp') => [-1, 0, 1].map((row) => nextRow(key, row, 2))
  expect([walk('ArrowDown'), walk('ArrowUp')]).toEqual([
    [0, 1, -1],
    [1, -1, 0],
  ])
  expect(nextRow('ArrowUp', -1, 0)).toBe(-1)
})
