import type { Answer } from '../../foundation/http/HttpService'
import type { Services } from '../../foundation/services'
import { anId, listOf, recordOf, type Reader } from '../../foundation/values/reader'
import { DOWNLOAD_STATE } from '../../foundation/settings/catalogue'
import { settledWithin } from '../../foundation/settledWithin'
import type { LoadedMenus, ReceivedMenu } from './LoadedMenus'
import { menuReader } from './menuReader'
import { StoreDownloads } from './StoreDownloads'

/** Milliseconds within which the backend mostly answers. */
const PATIENCE = 1_500

/** The backend's answer about a store: its menu, or that nothing has changed. */
interface MenuReply extends Partial<ReceivedMenu> {
  storeId: number
  /** True: the menu is as it was when the phone last asked, so the reply carries none. */
  menuHasNotUpdated?: boolean
}

interface Known {
  since: number
  /**
   * State of the live menu, for a time by the phone's clock, which may run ahead: it counts only while the menu stays
   * in this state.
   */
  liveState?: object | null
}

const fieldsReader = recordOf<MenuReply>({ storeId: anId, 'menu?': menuReader })

/**
 * Reads only menus, and the word that nothing has changed: nothing else takes the place of a menu from which people may
 * be ordering.
 */
const replyReader: Reader<MenuReply> = {
  read(sent, miss) {
    const reply = fieldsReader.read(sent, miss)
    // The phone keeps this time with the menu.
    if (reply?.menu) reply.cachedTime ??= Date.now()
    return reply?.menu || reply?.menuHasNotUpdated === true ? reply : undefined
  },
}

export type RefreshResult = 'menu downloaded' | 'already up to date menu'

/** Fetches the menus and modifiers of stores, and knows how far each is. */
export class MenuDownloads {
  readonly menuStates = new StoreDownloads((storeId) => this.refresh(storeId))
  readonly modifierStates = new StoreDownloads((storeId) =>
    this.use.modifiers.retrieveModifierClasses(storeId),
  )
  /** Times since when menus are known, by store. The backend sends a menu again only if it has changed since. */
  private readonly known = new Map<number, Known>()

  constructor(
    private readonly use: Services,
    private readonly menus: LoadedMenus,
  ) {}

  /** Asks for what is missing; when nothing is, for everything anew. Resolves with the answer. */
  async download(storeId: number): Promise<void> {
    await this.begin(storeId).answer
  }

  /** Like `download`, but what the phone keeps will do where the answer takes long. That still counts when it comes. */
  async whenThere(storeId: number): Promise<void> {
    const { answer, kept } = this.begin(storeId)
    await kept
    if (this.missing(storeId).length) await answer
  }

  /** Takes what the phone keeps of a store, where nothing newer is there. */
  async takeKept(storeId: number): Promise<void> {
    const take = () => this.missing(storeId).map((part) => part.take(storeId))
    await Promise.allSettled(this.use.http.fromPhone(take))
  }

  async refresh(storeId: number): Promise<RefreshResult> {
    const { liveMenus, menuPlaces, nutrition } = this.use
    menuPlaces.fetchMeetingRoomRestrictions(storeId).catch(() => {})
    // A warning could stay away without that list: nobody would know that almonds are nuts.
    nutrition.prepareAllergens(storeId).catch(() => {})
    const asked = { since: Date.now(), liveState: liveMenus.stateOf(storeId) }
    const { reply: replies, isNew, sentTime } = await this.ask(storeId)
    const reply = replies?.[0]
    if (!reply) return Promise.reject('no store data')
    this.menuStates.setState(reply.storeId, DOWNLOAD_STATE.DOWNLOADED)
    const { cachedTime, menu } = reply
    if (!menu) return 'already up to date menu'
    // A stored menu may be old: what has changed since must still arrive.
    if (isNew) this.known.set(reply.storeId, sentTime ? { since: sentTime } : asked)
    // A stored menu is never newer than the one that is there.
    if (isNew || !this.menus.of(reply.storeId)) this.menus.keep(reply.storeId, { cachedTime, menu })
    return 'menu downloaded'
  }

  /** Whether the backend has told the menu since the start. */
  isFresh(storeId: number): boolean {
    return this.known.has(storeId)
  }

  private begin(storeId: number): { answer: Promise<unknown>; kept: Promise<void> } {
    const missing = this.missing(storeId)
    const parts = missing.length ? missing : [this.menuStates, this.modifierStates]
    const answer = Promise.all(parts.map((part) => part.download(storeId)))
    return { answer, kept: settledWithin(PATIENCE, answer).then(() => this.takeKept(storeId)) }
  }

  private missing(storeId: number): StoreDownloads[] {
    const parts = [this.menuStates, this.modifierStates]
    return parts.filter((part) => part.stateOf(storeId) !== DOWNLOAD_STATE.DOWNLOADED)
  }

  private ask(storeId: number): Promise<Answer<MenuReply[] | null>> {
    const { build, http } = this.use
    const address = `${build.getCDNServerUrl()}/menu/listV4?storeIds=${storeId}`
    const since = this.knownSince(storeId)
    return http.ask(since ? `${address}&lastUpdateTime=${since}` : address, listOf(replyReader), {
      cacheKeyUrl: address,
      plainCache: true,
      isUnchanged: ([reply]: MenuReply[]) => !!reply?.menuHasNotUpdated,
    })
  }

  private knownSince(storeId: number): number | null {
    const { since = null, liveState } = this.known.get(storeId) ?? {}
    if (liveState === undefined) return since
    return liveState && liveState === this.use.liveMenus.stateOf(storeId) ? since : null
  }
}
