/*
 * Checks what `displayOf` makes of a building record, the stores and the facts about a person. The
 * cases start from `somebody`, a signed-in person of partner 9, and replace only what they are
 * about, so a change to that constant shifts the disclaimer cases too.
 */
import { expect, it } from 'vitest'
import { displayOf, type DisplayFacts } from './siteDisplay'

const somebody: DisplayFacts = { partnerId: 9, anonymousLogin: false }
const store = (country: string, ...buildingIdList: number[]) => ({ country, buildingIdList })

it('changes nothing for a building that is not known', () => {
  expect(displayOf({ country: 'NL', timeFormat: 2 }, [store('DE', 1)], somebody)).toBeNull()
})

// In the Belgian row the British store comes first but lists only building 2, so it is skipped,
// and the Belgian one wins over the German one by order alone. France has no entry and falls back
// to the point; without a matching store the result is null.
it.each([
  ['Belgium', [store('GB', 2), store('BE', 1), store('DE', 1)], { decimal: ',', group: '\u00A0' }],
  ['Spain', [store('ES', 1)], { decimal: ',', group: '.' }],
  ['elsewhere', [store('FR', 1)], { decimal: '.', group: ',' }],
  ['a site without stores', [store('DE', 2)], null],
])('writes numbers as the first store of the site does: %s', (_name, stores, separators) => {
  expect(displayOf({ id: 1 }, stores, somebody)?.separators).toEqual(separators)
})

// Font and clock numbers are positions in lists: clock 2 is the third form, `HHmm`, while font 5
// lies just past the five known ones and gives the default.
it.each([
  ['a record that says nothing', {}, {}, { hourMinuteFormat: 'h:mma', applicationFont: 'nunito-font' }],
  ['an unknown font', { fontFamily: 5 }, {}, { applicationFont: 'nunito-font' }],
  [
    'a font and a clock',
    { fontFamily: 3, timeFormat: 2 },
    {},
    { hourMinuteFormat: 'HHmm', applicationFont: 'margem-font' },
  ],
  ['a guest', { loyaltyHidden: false }, { anonymousLogin: true }, { loyaltyHidden: true }],
  [
    'the disclaimer where it depends on the country',
    { country: 'NL' },
    {},
    { appShouldShowAllergenDisclaimer: true },
  ],
  ['and elsewhere', { country: 'DE' }, {}, { appShouldShowAllergenDisclaimer: false }],
] as const)('%s', (_name, building, facts, site) => {
  expect(displayOf({ id: 1, ...building }, [], { ...somebody, ...facts })?.site).toMatchObject(site)
})

// The key is left out, not set to false, so merging `site` into earlier settings keeps their
// value.
it('leaves the disclaimer of other partners as it is', () => {
  const found = displayOf({ id: 1, country: 'NL' }, [], { ...somebody, partnerId: 11 })
  expect(found?.site).not.toHaveProperty('appShouldShowAllergenDisclaimer')
})
