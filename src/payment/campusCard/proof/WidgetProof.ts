import { shallowReactive } from 'vue'
import { AccountChanged } from '../../../foundation/http/AccountChanged'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import type { TextKey } from '../../../foundation/texts/keys'
import { generateUUID } from '../../../foundation/values/ids'
import type { OpenPage, PagePlace } from '../../../platform/platform'
import type { TesselIssuer } from '../../TesselAccountService'
import { orLinkedAnyway } from '../linkAccount'
import { linkedCardIn, linkedCardInReply, widgetAddress, type WidgetUser } from './widgetPage'

const COLLECTION = 'ssoTokens'
/** Milliseconds before the page opens, and before its answer counts. */
const PAUSE = 1_500
/** Milliseconds before a last look at the answer: the page may still be writing when it is closed. */
const LAST_LOOK = 2_500
const READING_TIME = 2_000

/**
 * The issuer's own widget proves the account, on a page of ours outside the app. It answers through a cloud document
 * whose name nobody else knows.
 */
export class WidgetProof {
  private readonly state = shallowReactive({ rests: false })
  private readonly document = generateUUID()
  private readonly user: WidgetUser
  private page: OpenPage | null = null
  /** Id of the card that the widget has linked. */
  private card: string | null = null

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    issuer: TesselIssuer,
    private readonly leave: () => void,
  ) {
    const { email = '', firstName = '', lastName = '', rawTesselRealId = '' } = use.customer.load() ?? {}
    const realId = rawTesselRealId.replace(/^DELETE\*/, '') || generateUUID()
    this.user = { realId, firstName, lastName, email, institutionId: issuer.id }
    use.actions.record('Link Tessel Attempt', { institutionId: issuer.id })
    life.onEnd(() => this.page?.close())
    life.after(PAUSE, () => {
      const path = `${COLLECTION}/${this.document}`
      life.onEnd(use.platform.cloud.watch(path, (record) => void this.take(linkedCardIn(record), 'Main')))
      this.open()
    })
  }

  /** True while the page is open, or its answer is being saved. */
  get isBusy(): boolean {
    return !this.state.rests
  }

  /** Opens the page again, or saves again what it has answered. */
  async next(): Promise<void> {
    this.state.rests = false
    if (this.card === null) this.open()
    else await this.save(this.card)
  }

  private open(): void {
    const { notices, platform, texts } = this.use
    if (this.openIn('tab')) return
    const tell = (message: TextKey, title: TextKey) =>
      void notices.alert(texts.t(message), texts.title(title))
    if (platform.name === 'ios') {
      tell('SFVIEWCONTROLLER_NOT_AVAILABLE', 'TESSEL_ACCOUNT_LINKING_MET_WITH_AN_ERROR')
      if (this.openIn('inApp')) return
    } else tell('CAMPUS_SSO_NOT_LOADED', 'THERE_WAS_AN_ERROR_LOADING_CAMPUS_SSO')
    this.state.rests = true
  }

  private openIn(place: PagePlace): boolean {
    const { actions, build, platform } = this.use
    const page = build.settings.hostedPages.BRAZIER_HTML_LOCATION
    try {
      const address = widgetAddress(page, this.user, COLLECTION, this.document)
      this.follow(platform.browser.open(address, place))
      return true
    } catch (error) {
      actions.record('Link Tessel Attempt Error', { error: String(error) }, true)
      return false
    }
  }

  private follow(page: OpenPage): void {
    this.page = page
    page.follow({
      closed: () => {
        this.state.rests = true
        this.life.after(LAST_LOOK, () => void this.lookOnceMore())
      },
    })
  }

  private async lookOnceMore(): Promise<void> {
    const reply = await this.use.sso.fetchFirestoreDocData(COLLECTION, this.document).catch(() => ({}))
    await this.take(linkedCardInReply(reply), 'Secondary')
  }

  /** Takes the card that the page has linked. The first success counts. */
  private async take(card: string | null, from: 'Main' | 'Secondary'): Promise<void> {
    if (card === null || this.card !== null || this.life.ended) return
    this.card = card || this.user.realId
    this.state.rests = false
    this.use.actions.record(`Link Tessel Attempt Success - ${from}`)
    await this.life.pause(PAUSE)
    await this.save(this.card)
  }

  private async save(card: string): Promise<void> {
    const { campusCard, customer, notices, texts } = this.use
    this.page?.close()
    try {
      await orLinkedAnyway(this.use, campusCard.updateTesselRealId(card))
    } catch (refusal) {
      if (refusal instanceof AccountChanged) return
      void notices.alert(texts.t('THERE_WAS_AN_ERROR_LINKING_YOUR_ACCOUNT'), texts.t('ERROR'))
      this.state.rests = true
      return
    }
    void notices.alert(texts.t('YOUR_ACCOUNT_WAS_SUCCESSFULLY_LINKED'), texts.t('SUCCESS'))
    customer.retrieve().catch(() => {})
    await this.life.pause(READING_TIME)
    this.leave()
  }
}
