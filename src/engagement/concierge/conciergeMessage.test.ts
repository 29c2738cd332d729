/*
 * Checks the lines that conciergeMessage writes for the travel service, from an empty form to a
 * toggle with its second choice.
 */
import { expect, test } from 'vitest'
import { conciergeCatalogue } from './conciergeCatalogue'
import { conciergeMessage, type ConciergeEventDetails } from './conciergeMessage'

const travel = conciergeCatalogue[0]!
/**
 * Used with the toggle on and off: once it is off, HOTEL is still entered but gets no line.
 */
const accommodation = { accommodationType: 'HOTEL', comments: 'Two beds\nplease' }

// The translator returns its key, so the expected lines show text keys. They follow the order of
// the catalogue, not that of the entries: purpose comes before time.
test.each<[string, ConciergeEventDetails, string[]]>([
  ['nothing was entered', {}, []],
  ['a choice was taken back', { purpose: '' }, []],
  [
    'a time and a choice',
    { time: '2027-01-04T09:30', purpose: 'BUSINESS' },
    ['PURPOSE: BUSINESS', 'DATE: 2027-01-04 09:30'],
  ],
  [
    'a toggle and what it brings up',
    { accommodationRequired: true, ...accommodation },
    ['ACCOMMODATION_REQUIRED: YES', 'ACCOMMODATION_TYPE: HOTEL', 'COMMENTS: Two beds\nplease'],
  ],
  [
    'a toggle that is off again',
    { accommodationRequired: false, ...accommodation },
    ['COMMENTS: Two beds\nplease'],
  ],
])('%s', (_case, entered, lines) =>
  expect(conciergeMessage(travel, entered, (key) => key)).toBe(['CONCIERGE: TRAVEL', ...lines].join('\n')),
)
