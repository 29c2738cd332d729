/*
 * Checks newsCards with plain objects in place of services. A table of cases compares the ids of
 * the cards, and with them their order and which are left out. A separate test compares where
 * announcements lead and the parameters they carry.
 */
import { expect, test } from 'vitest'
import type { Announcement } from '../../../engagement/AnnouncementsService'
import { newsCards, type NewsFacts } from './newsCards'

const page = 'https://news.example/today'

/**
 * The cast allows an announcement with just the fields that a case needs.
 */
const told = (id: number, more: Partial<Announcement> = {}) =>
  ({ id, name: `News ${id}`, ...more }) as Announcement
/**
 * A base that yields no cards: the customer is signed in, has a known birthday and no rewards, and
 * the site has no offers switched on.
 */
const facts: NewsFacts = {
  building: { name: 'Harbour House' },
  stores: [
    {
      id: 11,
      currency: 'gbp',
      name: 'Green Kitchen',
      hasViewOnly: false,
      hospitalityImageFilename: 'green.svg',
    },
  ],
  customer: { birthdayDay: 1, birthdayMonth: 0, loyaltyRewards: 0 },
  isGuest: false,
  news: [],
  promotions: [],
  update: null,
  closed: [],
}
/**
 * Texts come back as their keys, and 500 becomes £5.
 */
const words = { t: (key: string) => key, plainAmount: (amount: number) => `£${amount / 100}` }
/**
 * Overrides replace whole top-level facts: a case that gives `building` loses the name set above.
 */
const idsOf = (more: Partial<NewsFacts>) => newsCards({ ...facts, ...more }, words).map(({ id }) => id)

test.each<[string, Partial<NewsFacts>, string[]]>([
  ['nothing to tell', {}, []],
  ['a guest', { isGuest: true }, ['b_registerAccount']],
  [
    'a guest where nothing can be ordered',
    { isGuest: true, building: { hideGuestRegistration: true }, stores: [] },
    [],
  ],
  [
    'all at once, the most pressing first',
    {
      building: { showBirthdayPrompt: true, customerReferralLive: true, minimumCreditAmount: 500 },
      customer: { birthdayDay: null, birthdayMonth: null, loyaltyRewards: 1 },
      news: [{ name: 'All', announcements: [told(1)] }],
      promotions: [
        { id: 2, name: 'How was lunch?', type: 'surveyPromotion' },
        { id: 3, name: '10% off' },
      ],
      update: { latest: '9.0.0', url: page },
    },
    [
      'a_updateAvailable_9.0.0',
      'f_birthdayPromptCard',
      'g_shareOfferCard',
      'h_creditOfferCard',
      'i_announcementCard-1',
      'j_surveyCard-2',
      's_storeLoyalty11',
    ],
  ],
  [
    'closed cards, but for those that stay',
    {
      news: [{ name: 'All', announcements: [told(1), told(2, { featured: true })] }],
      closed: ['i_announcementCard-1', 'i_announcementCard-2'],
    },
    ['i_announcementCard-2'],
  ],
])('%s', (_case, more, ids) => {
  expect(idsOf(more)).toEqual(ids)
})

test('an announcement leads where its text says; one that can’t be read shows as it came', () => {
  // The first text is an encoded Markdown link. The second can't be decoded, as its bare % starts
  // no valid escape, and its parameters are broken JSON. The third is the name of a screen.
  const announcements = [
    told(1, { announcementDescription: encodeURIComponent(`[Look](${page})`) }),
    told(2, { announcementDescription: '100% new', parameters: '{"half' }),
    told(3, { announcementDescription: 'app.share', parameters: '{"a":1}' }),
  ]
  const cards = newsCards({ ...facts, news: [{ name: 'All', announcements }] }, words)
  // Parameters that can be parsed join the id of the announcement; broken ones leave the id alone.
  expect(cards.map(({ link, params }) => [link, params])).toEqual([
    [page, { announcementId: 1 }],
    ['app.announcements', { announcementId: 2 }],
    ['app.share', { announcementId: 3, a: 1 }],
  ])
})
