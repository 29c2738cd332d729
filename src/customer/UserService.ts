import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import { parseReply, refusalIn, succeeded } from '../foundation/http/reply'
import type { TextKey } from '../foundation/texts/keys'
import { aFlag, aNumber, aText, each, listOf, recordOf } from '../foundation/values/reader'
import {
  mobileSessions,
  recentSessions,
  recentSessionsDiffer,
  type AccountSession,
  type MobileSessionList,
} from './mobileSessions'

export interface Validation {
  valid: boolean
  userId: number
  username: string
}

export const validationReader = recordOf<Validation>({
  valid: aFlag,
  // Both are missing where the token belongs to nobody.
  userId: { ...aNumber, nothing: () => 0 },
  username: aText,
})

const sessionsReader = recordOf<MobileSessionList>({
  'tokens?': listOf(recordOf<AccountSession>(each(aNumber, 'id', 'type', 'updated'))),
})

const VALIDATION_INTERVAL = 300_000
const SESSIONS_INTERVAL = 180_000
const ONE_HOUR = 3_600_000

/** Watches the session: whether it is still valid, and whether other phones use the account too. */
export class UserService {
  readonly state = shallowReactive({
    /** Number of phones in the warning that several use the account; 0: no warning shows. */
    phones: 0,
    /** True: the backend has said last that the session is over. */
    isOver: false,
  })
  private sessions: AccountSession[] = []
  private stopListening: (() => void) | null = null
  private offer: Promise<void> | null = null
  private forgetting?: ReturnType<typeof setTimeout>
  private timers: ReturnType<typeof setInterval>[] = []

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.reset())
  }

  /** Starts the regular checks. They run as long as the app, and act only while somebody is signed in. */
  setupIntervals(): void {
    for (const timer of this.timers) clearInterval(timer)
    this.timers = [
      setInterval(() => void this.validateToken().catch(() => {}), VALIDATION_INTERVAL),
      setInterval(() => void this.fetchSessions().catch(() => {}), SESSIONS_INTERVAL),
    ]
  }

  reset(): void {
    this.state.isOver = false
    this.stopListening?.()
    this.stopListening = null
    this.dismissPhones()
    this.sessions = []
  }

  /** Rejects unless the backend confirms the session. Where it refuses, the person is asked whether to sign out. */
  async validateToken(): Promise<Validation> {
    if (!(await this.use.storage.localTokenExists())) return Promise.reject()
    this.state.isOver = false
    const reply = await this.use.accountBackend.get('/customer/validate', validationReader)
    if (!reply.valid) {
      this.state.isOver = true
      void this.offerLogout()
      return Promise.reject()
    }
    this.listen(reply.userId)
    return reply
  }

  /** The owner of another session's token. Null: the token isn't valid. Rejects without an answer. */
  async ownerOf(token: string): Promise<Validation | null> {
    // The token is sent in a header, which can't carry other characters.
    if (!/^[!-~]+$/.test(token)) return null
    const { accountBackend, config, loading, platform } = this.use
    await loading.reached('gathering')
    const { headers } = await config.getHttpConfig()
    const reply = await platform.http.send({
      method: 'GET',
      url: accountBackend.address('/customer/validate'),
      headers: { ...headers, 'X-Auth-Token': token },
    })
    const validation = succeeded(reply) ? validationReader.read(parseReply(reply)) : undefined
    if (!validation) return Promise.reject(refusalIn(reply))
    return validation.valid && validation.userId ? validation : null
  }

  private listen(userId: number): void {
    this.stopListening ??= this.use.platform.cloud.watch(
      `userConcurrentSessions/${userId}`,
      (document) => this.checkSessions(sessionsReader.read(document) ?? null),
      () => {},
    )
  }

  /** Offers to sign out, one question at a time, and again after the next refusal. */
  private offerLogout(): Promise<void> {
    this.offer ??= this.askForLogout().finally(() => (this.offer = null))
    return this.offer
  }

  private async askForLogout(): Promise<void> {
    const { actions, notices, session, texts } = this.use
    actions.record('background check invalid token detected')
    const asked = 'PLEASE_CLOSE_AND_REOPEN_APP_OR_RE_LOGIN_FOR_SECURITY_PURPOSES'
    if (!(await this.confirmLogout(asked, 'SESSION_EXPIRED'))) return
    actions.record('User pressed invalid token logout button')
    if (!(await this.confirmLogout('ARE_YOU_CERTAIN_YOU_WISH_TO_LOG_OUT', 'CONFIRM_LOGOUT'))) return
    actions.record('user confirms invalid token logout button')
    await session.endSession('invalidTokenConfirmed')
    await notices.alert(texts.t('PLEASE_RE_LOGIN_FOR_SECURITY_PURPOSES'), texts.t('SESSION_EXPIRED'))
  }

  private confirmLogout(message: TextKey, title: TextKey): Promise<true | null> {
    const { platform, texts } = this.use
    return platform.dialogs.alert({
      title: texts.t(title),
      message: texts.t(message),
      buttons: [{ text: texts.t('LOG_OUT'), answer: true as const }],
      dismissible: true,
      until: this.nextSignOut(),
    })
  }

  /**
   * Resolves at the next sign-out, which closes questions about the session. It can come from elsewhere, such as a link
   * in an e-mail.
   */
  private nextSignOut(): Promise<void> {
    return new Promise((resolve) => {
      const stop = this.use.events.on('userLogOut', () => {
        stop()
        resolve()
      })
    })
  }

  private async fetchSessions(): Promise<void> {
    const { accountBackend, storage } = this.use
    if (!(await storage.localTokenExists())) return
    this.checkSessions(await accountBackend.get('/customer/checkSessions', sessionsReader))
  }

  private checkSessions(list: MobileSessionList | null): void {
    const before = this.sessions
    const after = mobileSessions(list)
    const now = Date.now()
    if (list?.tokens?.length && !recentSessionsDiffer(before, after, now)) return
    this.sessions = after
    const recent = recentSessions(after, now).length
    if (recent > 1) this.warn(recent)
  }

  private warn(recent: number): void {
    this.dismissPhones()
    this.state.phones = recent
    this.forgetting = setTimeout(() => this.dismissPhones(), ONE_HOUR)
  }

  dismissPhones(): void {
    clearTimeout(this.forgetting)
    this.forgetting = undefined
    this.state.phones = 0
  }

  /** Offers to sign out all phones that use the account. */
  async reviewSessions(): Promise<void> {
    this.dismissPhones()
    const { accountBackend, actions, platform, session, texts } = this.use
    const counts = {
      totalCount: this.sessions.length,
      recentCount: recentSessions(this.sessions, Date.now()).length,
      platform: texts.t('MOBILE'),
    }
    const endAll = await platform.dialogs.alert({
      title: texts.t('WARNING'),
      message: texts.t(
        'THERE_ARE__TOTAL_COUNT__ACTIVE__PLATFORM__SESSIONS_INCLUDING_THIS_ONE_WITH__RECENT_COUNT__RECENTLY_SEEN_DO_YOU_WISH_TO_LOG_OUT',
        counts,
      ),
      buttons: [
        { text: texts.t('YES_LOG_ME_OUT'), answer: true, role: 'destructive' },
        { text: texts.t('NO_DO_NOT_LOG_ME_OUT'), answer: false, role: 'cancel' },
      ],
      until: this.nextSignOut(),
    })
    if (!endAll) return
    actions.record('User confirmed log out all mobile sessions')
    const sessionIdList = this.sessions.map(({ id }) => id)
    await accountBackend.post('/customer/deleteSessions', { sessionIdList }).catch(() => null)
    await session.endSession('allSessions')
  }
}
