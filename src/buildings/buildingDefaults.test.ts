/*
 * Checks what a sparse building record is filled up with, and where a completed record lands in
 * the list. The table runs each record through complete(), which supplies a plain build that a row
 * can override.
 */
import { describe, expect, it } from 'vitest'
import type { Building } from './building'
import { completeBuilding, withBuilding } from './buildingDefaults'

const complete = (received: Partial<Building>, build = {}) =>
  completeBuilding(received, { applicationId: 1, useLegacyHomePage: false, ...build })

describe('what a building record gets when it says nothing', () => {
  // Each row holds a title, the received record, changes to the build, and the fields to expect.
  // Building 593 shows the lists at work: the build asks for the old home page, but the building's
  // id turns it off. The row after it shows that a received false is kept and not taken for a gap.
  it.each<[string, Partial<Building>, object, Partial<Building>]>([
    ['a 24-hour clock', {}, {}, { twelveHourClock: false, timeFormat: 1 }],
    ['a 12-hour clock', { twelveHourClock: true }, {}, { timeFormat: 0 }],
    ['a format of its own', { twelveHourClock: true, timeFormat: 2 }, {}, { timeFormat: 2 }],
    ['no guest sign-in', {}, {}, { hideGuestLogin: true }],
    ['guest sign-in where it says so', { hideGuestLogin: false }, {}, { hideGuestLogin: false }],
    ['the home page of the build', { id: 1 }, { useLegacyHomePage: true }, { useLegacyHomePage: true }],
    [
      'the sections of one client',
      { id: 593 },
      { useLegacyHomePage: true },
      {
        useLegacyHomePage: false,
        allowMobileGuestOrder: true,
        showWaitTimeSection: true,
        showAppFeedbackSection: true,
        showConciergeSection: true,
        showServicesSection: false,
      },
    ],
    [
      'a word of its own against the list',
      { id: 593, showWaitTimeSection: false },
      {},
      { showWaitTimeSection: false },
    ],
    ['a font', { id: 5381 }, {}, { fontFamily: 1 }],
    ['a store to choose, by edition', { id: 1 }, { applicationId: 16 }, { chooseFirstScanAndGoStore: true }],
    ['a store to choose, by building', { id: 4800 }, {}, { chooseFirstScanAndGoStore: true }],
  ])('%s', (_, received, build, expected) => {
    expect(complete(received, build)).toMatchObject(expected)
  })
})

it('puts a building in the place of its older record, else at the end', () => {
  const [one, two] = [complete({ id: 1 }), complete({ id: 2 })]
  const renamed = complete({ id: 1, name: 'New name' })
  // The renamed record takes index 0, where the older one stood, so the order of the list holds.
  expect(withBuilding([one, two], renamed)).toEqual([renamed, two])
  expect(withBuilding([one], two)).toEqual([one, two])
})
