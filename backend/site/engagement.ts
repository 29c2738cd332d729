/*
 * Builds what a site tells its people beside the menus: news, subscriptions, perks, answers and
 * instructions, together with the state that grows from them. Each call makes a new object, so
 * surveys, conversations, redeemed codes and open tickets start afresh and aren't shared between
 * two results. News and subscriptions are keyed by building, and a building without an entry reads
 * as undefined; perks and answers are the same everywhere. The text of an announcement is
 * percent-encoded and holds either HTML, a web address or a word such as `app.share`, so a reader
 * must decode it before it can tell which.
 */
import type { AnnouncementCategory, UpdateAnnouncement } from '../../src/engagement/AnnouncementsService'
import type { AppInstruction } from '../../src/engagement/AppInstructionsService'
import type { FaqCategory } from '../../src/engagement/FaqService'
import type { PerkCategory } from '../../src/engagement/PerksService'
import type { Subscription } from '../../src/engagement/SubscriptionsService'
import { picture } from './pictures'

/** Address of the survey platform, which in a browser has the app's own port. */
export const SURVEY_HOST = 'https://survey.localhost'

/**
 * Loosens a category of news so that its announcements may leave out fields, while the category's
 * other fields keep their types. Announcement 501, for example, has no `parameters`, whereas 505
 * has some. The constraint asks only for a list of objects, so any category with such a list fits.
 * The news below is cast to this type rather than checked with `satisfies`, as the perks are: a
 * cast lets a category lack a required field without an error, so compare a new one with its
 * neighbours.
 */
type Received<Category extends { announcements: object[] }> = Omit<Category, 'announcements'> & {
  /**
   * Indexing by `number` takes the type of a single announcement out of the category's list, so a
   * field added there is accepted here without a change. `Partial` reaches one level deep: a field
   * that is itself an object must still be complete if it is given. Since even `id` may be missing
   * as far as the type goes, the compiler won't notice an announcement without one, nor two that
   * share one; the ids 501 to 510 are kept distinct by hand.
   */
  announcements: Partial<Category['announcements'][number]>[]
}

/**
 * An entry with its French words beside the English ones. `fr` may be missing, as for the question
 * about allergies, or may hold some of the fields only, so whoever reads it needs the English
 * field to fall back on, one field at a time. The type covers the questions inside a category; the
 * category's own name carries its `fr` as a plain property next to it. Another language would need
 * a key of its own here and in the entries.
 */
type Translated<Entry> = Entry & { fr?: Partial<Entry> }

/** News, perks and help at the site, by building where buildings differ. */
export const engagement = () => ({
  announcements: {
    1: [
      {
        name: 'Kitchen news',
        announcements: [
          {
            id: 501,
            name: 'Taco Thursday',
            description: 'Soft-shell tacos at Harbour Grill, this week only.',
            announcementDescription: encodeURIComponent(
              '<p>Three fillings, two of them without meat. From 12:00 until they are gone.</p>',
            ),
            imageFilename: picture('taco'),
            logoFilename: picture('taco'),
            featured: true,
          },
          {
            id: 502,
            name: 'A new roast',
            description: 'Corner Coffee has changed its beans. Tell the barista what you think.',
            announcementDescription: encodeURIComponent('<p>Chocolate, orange, and no bitterness.</p>'),
            imageFilename: picture('coffee'),
            logoFilename: picture('coffee'),
          },
          {
            id: 504,
            name: 'Where our beans grow',
            description: 'The farm shows its harvest.',
            announcementDescription: encodeURIComponent('https://corner-coffee.example/harvest'),
            imageFilename: picture('coffee'),
            logoFilename: picture('seeds'),
          },
          {
            id: 505,
            name: 'Next week’s menu',
            description: 'Have your say.',
            announcementDescription: encodeURIComponent('https://harbour-grill.example/next-week'),
            parameters: '{"iFrameModal":true}',
            imageFilename: picture('taco'),
            logoFilename: picture('burger'),
          },
        ],
      },
      {
        name: 'The building',
        announcements: [
          {
            id: 503,
            name: 'Invite a colleague',
            description: 'Both of you get a coffee.',
            announcementDescription: encodeURIComponent('app.share'),
            imageFilename: picture('office'),
            logoFilename: picture('office'),
          },
          {
            id: 507,
            name: 'Soup or salad?',
            description: 'Three questions on the winter menu.',
            announcementDescription: encodeURIComponent(`${SURVEY_HOST}/winter`),
            imageFilename: picture('soup'),
            logoFilename: picture('soup'),
          },
          {
            id: 508,
            name: 'Benefits & Rewards',
            description: 'What your badge gets you around the harbour.',
            announcementDescription: encodeURIComponent('app.perks'),
            imageFilename: picture('ferry'),
            logoFilename: picture('ferry'),
          },
          {
            id: 509,
            name: 'Lunch, all arranged',
            description: 'Meal plans for the whole week.',
            announcementDescription: encodeURIComponent('app.meal-plan-selection'),
            imageFilename: picture('curry'),
            logoFilename: picture('curry'),
          },
          {
            id: 510,
            name: 'Seen around the harbour',
            description: 'What people here have posted.',
            announcementDescription: encodeURIComponent('app.socialfeed'),
            imageFilename: picture('hall'),
            logoFilename: picture('hall'),
          },
          // Somebody has mistyped this one: neither its text nor its parameters can be read.
          {
            id: 506,
            name: 'Lifts: 100% working again',
            description: 'All four of them.',
            announcementDescription: 'They are 100% ready. Thank you for taking the stairs.',
            parameters: '{"announcementId":',
            imageFilename: picture('factory'),
            logoFilename: picture('factory'),
          },
        ],
      },
    ],
  } as Record<number, Received<AnnouncementCategory>[]>,

  /** News about the app: none, until a version is released. */
  updateAnnouncements: [] as UpdateAnnouncement[],

  subscriptions: {
    1: [
      {
        id: 61,
        name: 'Coffee club',
        description: 'A coffee every working day.',
        longDescription:
          '<p>The coffee of the day waits at the bar of Corner Coffee. Show this page there; what you order in the app has its usual price.</p>',
        imageFilename: picture('coffee'),
        currency: 'gbp',
        subscriptionPlans: [
          { id: 611, costPerPayment: 1500, frequencyName: 'a month' },
          { id: 612, costPerPayment: 15_000, frequencyName: 'a year', savings: 16 },
        ],
      },
      {
        id: 62,
        name: 'Fruit bowl',
        description: 'Two pieces of fruit a day.',
        longDescription: '<p>They wait at the counter of Harbour Grill. Show this page there.</p>',
        imageFilename: picture('apple'),
        currency: 'gbp',
        subscriptionPlans: [{ id: 621, costPerPayment: 999, frequencyName: 'a month' }],
      },
    ],
    9: [
      {
        id: 63,
        name: 'Tea round',
        description: 'A pot for your table, every working day.',
        longDescription: '<p>It comes at ten and at three.</p>',
        imageFilename: picture('coffee'),
        currency: 'gbp',
        subscriptionPlans: [{ id: 631, costPerPayment: 1200, frequencyName: 'a month' }],
      },
    ],
  } as Record<number, Subscription[]>,

  perks: [
    {
      name: 'Getting here',
      perks: [
        {
          name: 'Quay Ferries',
          description: 'Cross the harbour for less with your badge.',
          rewardDescription: '20% off each crossing',
          imageFilename: picture('ferry'),
          logoFilename: picture('ferry'),
        },
      ],
    },
    {
      name: 'After work',
      perks: [
        {
          name: 'Hall of Sails',
          description: 'Concerts and plays, from the stalls to the gallery.',
          rewardDescription: 'Two tickets for one',
          imageFilename: picture('hall'),
          logoFilename: picture('hall'),
        },
        {
          name: 'Orchard Lane Market',
          description: 'Fruit and vegetables from the region, every evening until eight.',
          rewardDescription: '£5 off baskets over £20',
          imageFilename: picture('apple'),
          logoFilename: picture('seeds'),
        },
      ],
    },
  ] satisfies PerkCategory[],

  faq: [
    {
      name: 'Ordering',
      fr: { name: 'Commander' },
      faqs: [
        {
          question: 'Can I change an order?',
          answer:
            'Yes, until the kitchen has begun. Open the order and tap Edit. Some dishes are made at once: an order with one of them stays as it is. The menu says which.',
          fr: {
            question: 'Puis-je modifier une commande ?',
            answer:
              'Oui, tant que la cuisine n’a pas commencé. Ouvre la commande et touche Modifier. Certains plats sont préparés tout de suite : leur commande ne change plus. La carte dit lesquels.',
          },
        },
        {
          question: 'Who sees my allergies?',
          answer: 'You alone. The app marks dishes with them on your phone.',
        },
      ] as Translated<FaqCategory['faqs'][number]>[],
    },
  ],

  /** Reports of the app on surveys that it showed, the oldest first. */
  surveys: [] as object[],

  /** Names of those who have written to the support lately, as its messenger knows them. */
  conversations: new Set<string>(),

  /** Instructions for people, by topic. */
  appInstructions: {
    ConfirmReserve: [
      {
        message: 'Come while your slot lasts: you have SLOT_TIME_IN_MIN minutes.',
        alternateInstruction: true,
      },
      { message: 'Tap “Scan & Go” and scan what you take.', alternateInstruction: true },
      { message: 'Pay on your phone, then sit down.', alternateInstruction: true },
      { message: 'Pay at the counter.', alternateInstruction: false },
    ],
  } as Record<string, AppInstruction[]>,

  supportProblems: [{ title: 'My order is late', description: 'Tell us its number.' }],

  /** Codes that the site has sent to everybody. Each brings credit once, in the lowest unit; an expired one nothing. */
  redeemCodes: { 'HARBOUR-5': 500, 'SUMMER-24': 0 } as Record<string, number>,
  /** Codes that were redeemed, with who has done so. */
  redeemed: new Set<string>(),

  /** Tickets of people who wait for help in a room. Whoever accepts one first has it. */
  openRoomSupportTickets: new Set([71]),
})
