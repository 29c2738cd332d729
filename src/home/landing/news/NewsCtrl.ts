/*
 * Gathers what the services know of the site, customer, app version and announcements into a list
 * of cards, and answers taps that open or close one. The list is computed, so it is made again
 * when reactive facts it has read change. settle() stores the ids of the moment, and `cards` hands
 * them to keepPlaces together with the live list.
 */
import { computed } from 'vue'
import { openNews } from '../../../engagement/announcements/openNews'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import { versionCompare } from '../../../foundation/values/text'
import { keepPlaces } from '../keepPlaces'
import { newsCards, type NewsCard } from './newsCards'

/** The news and offers of the site, and where they lead. */
export class NewsCtrl {
  /**
   * Ids in the order that settle() found; null until it has run.
   */
  private shown: string[] | null = null
  private readonly all = computed(() => this.cardsNow())

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {}

  /**
   * Null means that the answer on news isn't in yet. After that, any card counts: without
   * announcements, a single survey still gives true.
   */
  get hasNews(): boolean | null {
    return this.use.landingAnswers.state.news === null ? null : this.hasAny
  }

  get hasAny(): boolean {
    return this.all.value.length > 0
  }

  /** From now on, the cards keep their places. New ones show at the next visit. */
  settle(): void {
    this.shown = this.all.value.map(({ id }) => id)
  }

  get cards(): NewsCard[] {
    return keepPlaces(this.shown, this.all.value, ({ id }) => id)
  }

  pictureOf({ picture }: NewsCard): string {
    const { edition, images } = this.use
    return `${images.imgUrl}/${picture ?? edition.state.defaultImage}`
  }

  async open({ kind, link, name, params }: NewsCard): Promise<void> {
    const { actions, landingAnswers, platform, session } = this.use
    // The kind comes first, because a sign-in card has an empty link.
    if (kind === 'signIn') await session.continueToLogin()
    else if (kind === 'update') platform.browser.open(link, 'system')
    else {
      actions.record('click go to page', { page: link })
      const news = landingAnswers.state.news ?? []
      await openNews(this.use, this.life, { link, params, title: name, news })
    }
  }

  async close({ id }: NewsCard): Promise<void> {
    const { announcements, platform, texts } = this.use
    const closes = await platform.dialogs.alert({
      title: texts.t('DELETING_NEWS_AND_PROMO'),
      message: texts.t('THE_SELECTED_NEWS_AND_PROMO_WILL_BE_DELETED'),
      buttons: [
        { text: texts.t('CANCEL'), answer: false, role: 'cancel' },
        { text: texts.t('CONTINUE'), answer: true },
      ],
    })
    // Cancel answers false, and the card then stays.
    if (closes) await announcements.closeNewsAndPromos(id)
  }

  private cardsNow(): NewsCard[] {
    const { announcements, build, buildings, customer, landingAnswers } = this.use
    const { promotions, session, stores, texts, versions } = this.use
    // Without a latest version, or when versionCompare gives 0 or less, `update` is null and no
    // update card is made.
    const latest = versions.getLatestVersion()
    const facts = {
      building: buildings.getCurrentBuilding(),
      stores: stores.getStores(),
      customer: customer.load(),
      isGuest: session.state.anonymousLogin,
      news: landingAnswers.state.news ?? [],
      promotions: promotions.getPromotions(),
      update: latest && versionCompare(latest.latest, build.getVersion()) > 0 ? latest : null,
      closed: announcements.state.closedCards,
    }
    return newsCards(facts, {
      // Arrow functions keep `texts` and `this` bound, as newsCards destructures these helpers.
      t: (key) => texts.t(key),
      plainAmount: (amount) => this.plainAmount(amount),
    })
  }

  private plainAmount(amount: number): string {
    const { currency, stores } = this.use
    const code = stores.siteCurrency
    // Amounts come in the smallest unit: 550 with a ratio of 100 passes 5.5 to formatCount. A
    // currency without entries falls back to 100 and $.
    const ratio = currency.getLowestDenominationRatios()[code] ?? 100
    return `${currency.getCurrencyMap()[code] ?? '$'}${currency.formatCount(amount / ratio)}`
  }
}
