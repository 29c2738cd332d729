/*
 * Checks the landing sections' order and visibility. The order cases run stored ids through
 * withAllSections and moveSection, which return renumbered lists. The visibility cases call
 * applies and shows on the real entries of sections, so a change to that table shows up here.
 */
import { expect, test } from 'vitest'
import { moveSection, withAllSections } from './sectionOrder'
import { sections, type SectionAnswers, type SectionSite } from './sections'
import { storeKindsOf } from './storeKindsOf'

/**
 * The name OLD differs from the section names, so the first test can tell that withAllSections
 * replaces a stored name with the current one.
 */
const stored = (...ids: number[]) => ids.map((id, place) => ({ id, name: 'OLD', ordinality: place + 1 }))
const idsOf = (list: readonly { id: number }[]) => list.map(({ id }) => id)

test.each([
  [[], [1, 2, 3, 4, 5, 6, 7]],
  [
    [3, 1, 2],
    [3, 1, 2, 4, 5, 6, 7],
  ],
  [
    [9, 7],
    [9, 7, 1, 2, 3, 4, 5, 6],
  ],
])('the stored order %o', (ids, shown) => {
  // For [9, 7], id 9 belongs to no section yet keeps its place, and the five missing ones are
  // numbered from 3 on.
  const list = withAllSections(stored(...ids))
  expect(idsOf(list)).toEqual(shown)
  expect(list.map(({ ordinality }) => ordinality)).toEqual(shown.map((_id, place) => place + 1))
  expect(list.find(({ id }) => id === 1)?.name).toBe('REORDER')
})

// Moving 1 to the place of 3 takes it out at index 0 and puts it back at index 2, so it lands
// behind 3. Id 9 isn't in the list, which therefore stays as it was.
test.each([
  [4, 1, [4, 1, 2, 3, 5, 6, 7]],
  [1, 3, [2, 3, 1, 4, 5, 6, 7]],
  [7, 9, [1, 2, 3, 4, 5, 6, 7]],
])('section %i at the place of %i', (id, place, order) => {
  expect(idsOf(moveSection(withAllSections([]), id, place))).toEqual(order)
})

const viewOnly = { hasViewOnly: true, hasHospitality: false, hasOfficeCollection: true }
const ordering = { ...viewOnly, hasViewOnly: false }
const all = {
  showWaitTimeSection: true,
  showServicesSection: true,
  showAppFeedbackSection: true,
  showConciergeSection: true,
}
const full: SectionAnswers = { mayOrder: true, hasMoney: true, hasWaitTimes: true, hasNews: true }

test.each<[string, Partial<SectionSite>, Partial<SectionAnswers>, number[], (number | null)[]]>([
  ['a site with everything', { building: all }, {}, [1, 2, 3, 4, 5, 6, 7], [1, 2, 3, 4, 5, 6, 7]],
  ['a plain site', { building: {} }, { hasMoney: false, hasNews: false }, [1, 2, 5], [1]],
  ['a site with a message', { building: { homeMessage: 'Hi' } }, { hasNews: false }, [1, 2, 5], [1, 2, 5]],
  ['nobody knows yet', { building: {} }, { hasMoney: null, hasNews: null }, [1, 2, 5], [1, null, null]],
  ['a guest who may order', { building: {}, isGuest: true }, {}, [2, 5], [1, 2, 5]],
  ['a guest who may not', { building: {}, isGuest: true }, { mayOrder: false }, [2, 5], [2, 5]],
  ['menus to look at', { kinds: storeKindsOf([viewOnly]) }, { hasMoney: false }, [5], [5]],
])('%s', (_case, site, answers, listed, shown) => {
  // The case comes last in the spread, so its building, kinds or isGuest replaces the default.
  const here = { building: {}, kinds: storeKindsOf([ordering]), isGuest: false, ...site }
  const found = sections.map((one) => [one.id, one.shows(here, { ...full, ...answers })] as const)
  expect(idsOf(sections.filter((one) => one.applies(here)))).toEqual(listed)
  // A null answer stays null here instead of becoming an id, so the expected lists tell "not known
  // yet" from "shown".
  expect(found.filter(([, shows]) => shows !== false).map(([id, shows]) => shows && id)).toEqual(shown)
})
