/*
 * Turns facts about a site and its customer into one list of cards. Each kind of card has a
 * function that returns an empty list when its conditions fail, so newsCards can simply join the
 * results. Closed cards are dropped at the end. The functions read no services: the facts and the
 * helpers for texts and amounts are handed in, by NewsCtrl or by a test.
 */
import type { Building } from '../../../buildings/building'
import type { CustomerPromotion } from '../../../catalogue/records/promotions'
import type { Store } from '../../../catalogue/records/store'
import type { Customer } from '../../../customer/customer'
import { announcementLink, announcementParameters } from '../../../engagement/announcements/announcementLink'
import type { AnnouncementCategory } from '../../../engagement/AnnouncementsService'
import type { TextKey } from '../../../foundation/texts/keys'
import type { LatestVersion } from '../../../foundation/VersionService'

export interface NewsCard {
  /** Id by which the phone remembers that people have closed the card. */
  id: string
  name: string
  /** What there is to gain, where the name doesn't tell. */
  more?: string
  /** Below the address of all pictures; null: the edition's own. */
  picture: string | null
  /** A screen or an address. With `kind`, the card leads to the sign-in or to the app's update. */
  link: string
  /**
   * Missing: the link and params decide where the card leads.
   */
  kind?: 'signIn' | 'update'
  params: Record<string, unknown>
  /** True: the card can't be closed. */
  featured: boolean
}

export interface NewsFacts {
  /**
   * Partial, so a flag that is missing counts as off.
   */
  building: Partial<Building>
  stores: readonly Pick<
    Store,
    'currency' | 'hospitalityImageFilename' | 'hasViewOnly' | 'id' | 'name' | 'pricesHidden'
  >[]
  /**
   * Null counts as a customer with no known birthday and no rewards.
   */
  customer: Pick<Customer, 'birthdayDay' | 'birthdayMonth' | 'loyaltyRewards'> | null
  isGuest: boolean
  news: readonly AnnouncementCategory[]
  promotions: readonly Pick<CustomerPromotion, 'id' | 'imageFilename' | 'name' | 'type'>[]
  /** Newer than this build. */
  update: LatestVersion | null
  /**
   * Compared with the ids built below. If the format of an id changes, cards that people have
   * closed come back.
   */
  closed: readonly string[]
}

interface Words {
  t: (key: TextKey) => string
  /** An amount without needless decimals: £5, but £5.50. */
  plainAmount: (amount: number) => string
}

/** The news and offers of a site, the most pressing first. */
export function newsCards(facts: NewsFacts, words: Words): NewsCard[] {
  // Nothing sorts the cards later, so the order of these lines is the order of the list. The
  // letters that start the ids follow it too, but don't bring it about.
  const cards = [
    ...updateCard(facts, words),
    ...registrationCard(facts, words),
    ...birthdayCard(facts, words),
    ...invitationCard(facts),
    ...creditCard(facts, words),
    ...announcementCards(facts),
    ...surveyCards(facts),
    ...rewardCards(facts),
  ]
  // A featured card stays even when its id is among the closed ones.
  return cards.filter(({ featured, id }) => featured || !facts.closed.includes(id))
}

/**
 * Spreading copies only the reference to `params`, so cards that don't set their own share this
 * one object. It must not be changed in place.
 */
const plain = { params: {}, featured: false }

/**
 * The id holds the version: closing the card for 9.0.0 doesn't hide the one for a later version.
 */
const updateCard = ({ update }: NewsFacts, { t }: Words): NewsCard[] =>
  update
    ? [
        {
          ...plain,
          id: `a_updateAvailable_${update.latest}`,
          name: t('UPDATE_AVAILABLE'),
          picture: null,
          link: update.url,
          kind: 'update',
        },
      ]
    : []

function registrationCard({ building, isGuest, stores }: NewsFacts, { t }: Words): NewsCard[] {
  // Hiding the registration works only where no store takes orders. One store without hasViewOnly
  // is enough to show guests the card; with no stores at all, the flag decides.
  const takesOrders = stores.some(({ hasViewOnly }) => !hasViewOnly)
  if (!isGuest || (!takesOrders && building.hideGuestRegistration)) return []
  // `as const` keeps the type of `kind` at 'signIn'; as a plain string it wouldn't fit NewsCard.
  const card = { ...plain, id: 'b_registerAccount', picture: null, link: '', kind: 'signIn' } as const
  return [{ ...card, name: t('LOG_IN_OR_SIGN_UP'), featured: true }]
}

function birthdayCard({ building, customer }: NewsFacts, { t }: Words): NewsCard[] {
  // January is 0.
  const isKnown = customer?.birthdayDay || customer?.birthdayMonth
  // Day 1 with month 0 counts as known through the day. If both are null, or there is no customer,
  // the card shows where the site asks for birthdays.
  if (!building.showBirthdayPrompt || isKnown) return []
  const card = { ...plain, id: 'f_birthdayPromptCard', link: 'app.profile' }
  return [{ ...card, name: `${t('BIRTHDAY_PRESENT')} 🎁`, picture: 'misc/addBirthdayPrompt.jpg' }]
}

/**
 * Stands in where a card has no picture of its own. Null if there are no stores or the first has
 * no picture; NewsCtrl then uses the edition's default.
 */
const pictureOfStore = ({ stores: [first] }: NewsFacts): string | null =>
  first?.hospitalityImageFilename ? `stores/${first.hospitalityImageFilename}` : null

function invitationCard(facts: NewsFacts): NewsCard[] {
  const { customerReferralLive, name, pricesHidden, shareImage, shareMessage } = facts.building
  if (!facts.stores.length || pricesHidden || !customerReferralLive) return []
  const picture = shareImage ? `buildings/${shareImage}` : pictureOfStore(facts)
  // `||` rather than `??`, so that an empty message gives way to the standard one too.
  const more = shareMessage || 'Give a drink, get a drink'
  return [{ ...plain, id: 'g_shareOfferCard', name: name ?? '', more, picture, link: 'app.share' }]
}

function creditCard(facts: NewsFacts, { plainAmount }: Words): NewsCard[] {
  const { creditImage, creditMessage, minimumCreditAmount = 0, name, pricesHidden } = facts.building
  // A missing minimum becomes 0 and gives no card. A minimum of 500 is told as £5 where
  // plainAmount divides by 100.
  if (!facts.stores.length || pricesHidden || minimumCreditAmount <= 0) return []
  const picture = creditImage ? `buildings/${creditImage}` : pictureOfStore(facts)
  const more = creditMessage || `Get a free hot drink when you top-up ${plainAmount(minimumCreditAmount)}`
  return [{ ...plain, id: 'h_creditOfferCard', name: name ?? '', more, picture, link: 'app.select-payment' }]
}

/**
 * Categories are joined in the order they come. A link found by announcementLink goes before the
 * link field, and the announcements screen is the last resort. The announcement's own parameters
 * are spread last, so they win over an announcementId set here.
 */
const announcementCards = (facts: NewsFacts): NewsCard[] =>
  facts.stores.length
    ? facts.news
        .flatMap(({ announcements }) => announcements)
        .map((one) => ({
          id: `i_announcementCard-${one.id}`,
          name: one.name,
          picture: one.logoFilename ? `perks/perk_image/${one.logoFilename}` : pictureOfStore(facts),
          link: announcementLink(one) || one.link || 'app.announcements',
          params: { announcementId: one.id, ...announcementParameters(one) },
          featured: one.featured,
        }))
    : []

/** Cards for surveys. People find a survey here after they have closed its window. */
const surveyCards = (facts: NewsFacts): NewsCard[] =>
  facts.stores.length
    ? facts.promotions
        .filter(({ type }) => type === 'surveyPromotion')
        .map(({ id, imageFilename, name }) => ({
          ...plain,
          id: `j_surveyCard-${id}`,
          name,
          picture: imageFilename ? `promotions/${imageFilename}` : pictureOfStore(facts),
          link: 'app.before-home',
          params: { promotionId: id },
        }))
    : []

/**
 * The reward count belongs to the customer, not to a store: a single reward gives a card for every
 * store that shows its prices.
 */
const rewardCards = ({ customer, stores }: NewsFacts): NewsCard[] =>
  customer && customer.loyaltyRewards > 0
    ? stores
        .filter(({ pricesHidden }) => !pricesHidden)
        .map(({ hospitalityImageFilename, id, name }) => ({
          id: `s_storeLoyalty${id}`,
          name,
          more: 'Free Reward',
          picture: hospitalityImageFilename ? `stores/${hospitalityImageFilename}` : null,
          link: 'app.store',
          params: { storeId: id },
          featured: false,
        }))
    : []
