import { Busy } from '../../foundation/screens/Busy'
import { chooseOne } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { AccountChanged } from '../../foundation/http/AccountChanged'
import type { TesselCredentials, TesselIssuer } from '../TesselAccountService'
import { askIssuerPage } from './issuerPage'
import { linkableIssuers, proofKindOf } from './issuers'
import { linkAccount } from './linkAccount'

/** Differences between the screens that offer to link a card. */
interface LinkProfile {
  /** Names of the issuers: the external ones, where they have one; else their own. */
  names?: 'external'
  /** Goes on with an account that is proved in the app; missing: the link screens open. */
  prove?: () => void
  /** Leaves the screen, since the issuer's own page takes over. */
  leave?: () => void
  /** The life of the issuer's page, where it outlasts what offers it. */
  pageLife?: Lifetime
}

/** Milliseconds until the issuer surely knows of the link. */
const UNTIL_KNOWN = 2_000

/** Links the customer's campus card, and unlinks it. The customer's record shows the result. */
export class CampusCardLink {
  readonly busy = new Busy()

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly profile: LinkProfile = {},
  ) {}

  /**
   * Links a card; where several issuers are accepted, the customer chooses one. Taps count again once its page is
   * closed.
   */
  add(): Promise<void> {
    return this.busy.run(async () => {
      const issuer = await this.chooseIssuer()
      if (issuer) await this.link(issuer)
    })
  }

  remove(): Promise<void> {
    return this.busy.run(() => unlinkCampusCard(this.use))
  }

  private async chooseIssuer(): Promise<TesselIssuer | undefined> {
    const issuers = linkableIssuers(this.use)
    if (issuers.length < 2) return issuers[0]
    const nameOf = ({ externalName, name }: TesselIssuer) =>
      (this.profile.names === 'external' && externalName) || name
    const choices = issuers.map((issuer) => ({ id: String(issuer.id), name: nameOf(issuer) }))
    const chosen = await chooseOne(this.use, this.life, {
      title: this.use.texts.t('SELECT_ACCOUNT'),
      choices,
      chosen: [],
    })
    return issuers.find(({ id }) => String(id) === chosen)
  }

  private async link(issuer: TesselIssuer): Promise<void> {
    const { actions, navigation, tesselAccounts } = this.use
    const {
      leave,
      pageLife = this.life,
      prove = () => void navigation.go('app.payment-link-tessel-check'),
    } = this.profile
    const kind = proofKindOf(issuer)
    if (kind !== 'widget') actions.record('Customer authenticate Tessel account attempt')
    if (kind === 'widget' || kind === 'form') {
      tesselAccounts.selectIssuer(issuer)
      prove()
      return
    }
    leave?.()
    try {
      const proof = await askIssuerPage(this.use, pageLife, issuer, kind)
      if (proof) await this.send({ issuer: issuer.id, ...proof })
    } catch (error) {
      this.fail('error', (error as Error).message)
    }
  }

  private async send(credentials: TesselCredentials): Promise<void> {
    const { actions, customer, notices, texts } = this.use
    const reply = await linkAccount(this.use, credentials)
    if (reply && !reply.success) {
      const { errorMessage } = reply
      this.fail(errorMessage ? 'failure' : 'error', errorMessage, errorMessage)
    }
    if (!reply?.success) return
    actions.record('Customer authenticate Tessel account success')
    void notices.alert(texts.t('YOUR_ACCOUNT_WAS_SUCCESSFULLY_LINKED'), texts.t('SUCCESS'))
    // The record may come after people have left the screen.
    setTimeout(() => customer.retrieve().catch(() => {}), UNTIL_KNOWN)
  }

  /** Tells that linking has failed. `failure`: the issuer has refused the account. */
  private fail(kind: 'failure' | 'error', error?: string, words?: string): void {
    const { actions, notices, texts } = this.use
    const title = `Customer authenticate Tessel account ${kind}`
    actions.record(title, { error }, kind === 'failure', kind === 'error')
    void notices.alert(words || texts.t('THERE_WAS_AN_ERROR_LINKING_YOUR_ACCOUNT'), texts.t('ERROR'))
  }
}

/** Unlinks the card once the customer is sure. The backend's record then tells whether it is linked. */
async function unlinkCampusCard(use: Services): Promise<void> {
  const { actions, campusCard, customer, notices, texts } = use
  const question = texts.question('ARE_YOU_SURE_YOU_WANT_TO_UNLINK_YOUR_ACCOUNT')
  const isSure = await notices.confirm(question, texts.t('UNLINK_ACCOUNT'), {
    no: 'CANCEL',
    role: 'destructive',
  })
  if (!isSure) return
  actions.record('Customer unlink Tessel account attempt')
  try {
    await campusCard.updateTesselRealId('')
    actions.record('Customer unlink Tessel account success')
    void notices.alert(texts.t('YOUR_ACCOUNT_WAS_SUCCESSFULLY_UNLINKED'), texts.t('SUCCESS'))
  } catch (refusal) {
    if (refusal instanceof AccountChanged) return
    actions.record('Customer unlink Tessel account failure')
    void notices.alert(texts.t('THERE_WAS_AN_ERROR_UNLINKING_YOUR_ACCOUNT'), texts.t('ERROR'))
  }
  customer.retrieve().catch(() => {})
}
