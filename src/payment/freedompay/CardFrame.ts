/*
 * Loads a provider's card form, listens to it and passes its keys to the plan, which decides how
 * things end. Content goes from load into the state, show draws it, and the messages of the frame
 * come back through hear. Keys lead to send, and take then ends the frame, keeps it open for
 * another try or has the bank ask, after which new keys run the same way. The result settles once:
 * with a value, with null when nothing came of it, or by rejection when sending fails.
 */
import { shallowReactive } from 'vue'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { HostedFrame } from '../../platform/platform'
import { contentReader, withFigures, type HpcIframeContent } from './frameContent'
import { readFrameMessage, type FrameMessage } from './frameMessages'
import type { FrameEnd, FramePlan, OpenedFrame } from './framePlan'

const USED_UP = 'Unable to generate payment key: Reached maximum attempts.'
const INSERTION = 1_000
const PATIENCE = 600_000

/**
 * The provider's frame for a card, and what becomes of its keys. Its window ends with the screen, but what was sent is
 * still answered: money may have gone.
 */
export class CardFrame<Result> {
  /**
   * Shallow: content is replaced as a whole, and its identity tells show which messages are still
   * current.
   */
  readonly state = shallowReactive({
    /** Content from the provider; null: nothing yet. */
    content: null as (HpcIframeContent & { host: string }) | null,
    /** Height in pixels; 0: the frame hasn't drawn anything. */
    height: 0,
    isSending: false,
    /** Words about what went wrong in the frame. */
    problem: '',
  })
  readonly result: Promise<Result | null>
  /** Ends with the window. */
  readonly life = new Lifetime()
  /**
   * Both are set by the constructor while it creates the promise. Later calls change nothing, as a
   * promise settles only once.
   */
  private settle!: (result: Result | null) => void
  private reject!: (reason: unknown) => void
  private opened: OpenedFrame | null = null
  private page: HostedFrame | null = null
  /**
   * Heard from the frame ahead of the keys; it stops them from being sent. A new load clears it.
   */
  private refusal: string | null = null
  private stopAsking = () => {}

  constructor(
    private readonly use: Services,
    readonly plan: FramePlan<Result>,
    /** Ends with the screen, or the payment, that needs the frame. */
    life: Lifetime,
  ) {
    this.result = new Promise((resolve, reject) => Object.assign(this, { settle: resolve, reject }))
    this.life.onEnd(() => this.page?.close())
    // While keys are being sent, the result stays open although the window goes: send settles it
    // with the real outcome.
    life.onEnd(() => {
      this.life.end()
      if (!this.state.isSending) this.settle(null)
    })
    void this.load()
  }

  /** Draws the provider's content. */
  async show(place: HTMLElement): Promise<void> {
    const { content } = this.state
    const { frames } = this.use.platform
    this.page?.close()
    if (!content) return
    const { host, iframeContent: markup } = content
    const page = await frames.open(place, { host, markup, title: this.plan.title }, (sent) => {
      const message = readFrameMessage(sent)
      // Messages from content that has been replaced since are dropped, so old keys can't be sent
      // with a new session.
      if (message && !this.life.ended && this.state.content === content) this.hear(message)
    })
    this.page = page
    // The window may have ended while the frame was opening, when there was no page yet for the
    // handler in the constructor to close.
    if (this.life.ended) page.close()
  }

  /**
   * Does nothing during sending, since null would then say that nothing was paid.
   */
  cancel(): void {
    if (!this.state.isSending) this.end(null)
  }

  private end(result: Result | null): void {
    this.life.end()
    this.settle(result)
  }

  /**
   * Fetches fresh content: at the start, when the frame has used up its attempts, and when people
   * want to go on after a long wait.
   */
  private async load(): Promise<void> {
    const { accountBackend, freedompay } = this.use
    const { configure, failure, path, unavailable = failure } = this.plan
    // Checked after the request and again after the pause, so that a load that was overtaken
    // changes nothing.
    const isLatest = this.life.ask('frame')
    this.stopAsking()
    this.refusal = null
    Object.assign(this.state, { content: null, height: 0 })
    const credentials = await freedompay.credentialsOrNone(null)
    const configuration = await configure()
    const content = await accountBackend
      .post(`/freedompay/${path}`, configuration, contentReader)
      .catch(() => null)
    if (!isLatest()) return
    // A failed request arrives here as null and is told with the plan's own words; the provider's
    // message goes first if there is one.
    if (!content?.success || !content.iframeContent) {
      this.refuse(content?.message || unavailable)
      return
    }
    await this.life.pause(INSERTION)
    if (!isLatest()) return
    // Configuration and session key belong to this content; send hands them to the plan together
    // with the keys.
    this.opened = { configuration: withFigures(configuration, content), sessionKey: content.sessionKey }
    this.state.content = { ...content, host: freedompay.hostIn(credentials) }
    this.askLater()
  }

  private hear(message: FrameMessage): void {
    if ('height' in message) this.state.height = message.height
    else if ('refusal' in message) this.refusal = message.refusal
    else if ('paymentKeys' in message) void this.send(message.paymentKeys)
    else if ('errors' in message) this.hearErrors(message.errors)
    else this.openLink(message.id)
  }

  /**
   * If several errors come at once, the last one decides the words. Only 3d secure errors without
   * "Not Available" show their own message; the others show the plan's.
   */
  private hearErrors(errors: { message: string; emittedBy: string }[]): void {
    this.state.problem = ''
    for (const { emittedBy, message } of errors)
      if (message === USED_UP) void this.load()
      else if (emittedBy !== '3d secure' || message.includes('Not Available'))
        this.state.problem = this.plan.failure
      else this.state.problem = message || 'AUTHENTICATION_FAILED'
  }

  private async send(keys: readonly string[]): Promise<void> {
    const { opened, plan, state } = this
    // Keys that come twice, or too few of them, are ignored: a plan that needs 2 does nothing with
    // 1.
    if (state.isSending || !opened || keys.length < plan.keys) return
    if (this.refusal) {
      this.refuse(this.refusal)
      return
    }
    this.stopAsking()
    Object.assign(state, { isSending: true, problem: '' })
    try {
      const end = await plan.send(keys, opened)
      // Has to fall before take: if the bank asks, the new keys come through send again, which
      // would ignore them while this is true.
      state.isSending = false
      await this.take(end)
    } catch (reason) {
      state.isSending = false
      // The window goes first; then whoever awaits the result gets the reason itself, not null.
      this.life.end()
      this.reject(reason)
    }
  }

  private async take(end: FrameEnd<Result>): Promise<void> {
    if (end === 'ask') await this.askBank()
    else if ('done' in end) this.end(end.done)
    else {
      this.tell(end.refusal || this.plan.failure, end.title)
      // A refusal may leave the frame open for another try, but not once the window has ended:
      // then null settles the result.
      if (!end.stays || this.life.ended) this.end(null)
    }
  }

  /** Lets the bank ask its question in the frame, which then comes with new keys. */
  private async askBank(): Promise<void> {
    try {
      // The window may have gone during sending, and without it there is no frame for the bank's
      // question.
      if (this.life.ended) this.end(null)
      else await this.page!.askBank()
      this.askLater()
    } catch {
      this.refuse('THERE_WAS_AN_ERROR_WHILE_VALIDATING_THE_CARD')
    }
  }

  private askLater(): void {
    const { notices, texts } = this.use
    // Stops the earlier timer, so that at most one question is waiting.
    this.stopAsking()
    if (!this.plan.asksAgain) return
    this.stopAsking = this.life.after(PATIENCE, () => {
      const question = texts.t('DO_YOU_STILL_WANT_TO_CONTINUE_WITH_THE_PAYMENT')
      void notices.confirm(question, texts.t('CONTINUE_PAYMENT'), { no: 'CANCEL' }).then((goesOn) => {
        // The answer can come late: by then the window may have ended or keys may be on their way,
        // and neither may be disturbed.
        if (this.life.ended || this.state.isSending) return
        if (goesOn) void this.load()
        else this.end(null)
      })
    })
  }

  private openLink(id: string): void {
    const { plan, use } = this
    const store = use.stores.getStore(plan.storeId)
    // A plan with its own handler gets every id; otherwise ids other than these two do nothing.
    if (plan.openLink) plan.openLink(id)
    else if (id === 'terms') void use.terms.open('termsAndConditions', store)
    else if (id === 'privacy') void use.terms.open('privacyPolicy', store)
  }

  private refuse(reason: string): void {
    this.tell(reason)
    this.end(null)
  }

  private tell(message: string, title = this.use.texts.t('ERROR')): void {
    // The message may be a text key or the provider's own words, so it is looked up first.
    void this.use.notices.alert(this.use.texts.lookUp(message), capitalizeFirstLetter(title))
  }
}
