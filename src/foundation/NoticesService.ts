import { AccountChanged } from './http/AccountChanged'
import { isAnswer, messageOf, NoAnswer } from './http/reply'
import { linkTarget } from './values/links'
import type { Services } from './services'
import type { TextKey } from './texts/keys'

interface Answers {
  no?: TextKey
  yes?: TextKey
  /** What a yes takes away is gone for good. */
  role?: 'destructive'
}

const TOAST_TIME = 2_500

/** Short notices and what goes with them. Nobody has to wait for any of it. */
export class NoticesService {
  constructor(private readonly use: Services) {}

  toast(message: string): void {
    this.use.platform.dialogs.toast(message, TOAST_TIME)
  }

  /** Says briefly that a small thing didn't work. Without a network, that is why. Of a changed account it says nothing. */
  toastFailure(failure: TextKey, reply: unknown): void {
    if (reply instanceof AccountChanged) return
    const { platform, texts } = this.use
    this.toast(texts.t(platform.network.isOnline() ? failure : 'NO_NETWORK_CONNECTIVITY'))
  }

  /** Resolves when the person has read it, or when `until` has made it needless. */
  async alert(message: string, title?: string, until?: Promise<unknown>): Promise<void> {
    const { platform, texts } = this.use
    const buttons = [{ text: texts.t('OK'), answer: true }]
    await platform.dialogs.alert({ title, message, buttons, until })
  }

  /** Says in an alert what the person has to do first. Resolves when that was read. */
  tellProblem(title: TextKey, problem: TextKey): Promise<void> {
    const { texts } = this.use
    return this.alert(texts.sentence(problem), texts.title(title))
  }

  /** Says in an alert that there is no network. `until` takes it away when there is one again. */
  tellNoNetwork(until?: Promise<unknown>): Promise<void> {
    const { texts } = this.use
    const advice = texts.sentence('PLEASE_CHECK_YOUR_NETWORK_CONNECTION_AND_TRY_AGAIN')
    return this.alert(advice, texts.title('NO_NETWORK_CONNECTIVITY'), until)
  }

  /**
   * Says in an alert that something didn't work, in the backend's own words or those of a text key that `reply` has.
   * Without any, it asks to try again, and to look at the network if that is why. `until` takes the alert away when there
   * is no more reason for it. Of a changed account it says nothing.
   */
  tellFailure(title: TextKey, reply?: unknown, until?: Promise<unknown>): void {
    if (reply instanceof AccountChanged) return
    void this.alert(this.adviceOn(reply), this.use.texts.title(title), until)
  }

  /** The words of `tellFailure`, for a screen that shows them, too. */
  adviceOn(reply: unknown): string {
    const { platform, texts } = this.use
    const reached = platform.network.isOnline() && isAnswer(reply) && !(reply instanceof NoAnswer)
    const advice = reached ? 'PLEASE_TRY_AGAIN' : 'PLEASE_CHECK_YOUR_NETWORK_CONNECTION_AND_TRY_AGAIN'
    const words = messageOf(reply)
    return words === null ? texts.sentence(advice) : texts.lookUp(words)
  }

  /** A question for yes or no, or for two words of its own. Whoever closes it has said no, and so has `until`. */
  async confirm(
    message: string,
    title: string,
    answers: Answers | 'destructive' = {},
    until?: Promise<unknown>,
  ): Promise<boolean> {
    const { platform, texts } = this.use
    const { no = 'NO', yes = 'YES', role } = answers === 'destructive' ? { role: answers } : answers
    const buttons = [
      { text: texts.t(no), answer: false, role: 'cancel' as const },
      { text: texts.t(yes), answer: true, role },
    ]
    return (await platform.dialogs.alert({ title, message, buttons, until })) ?? false
  }

  /** Asks for the tap without which the browser opens no page, and says so if it opens none even then. */
  async askForTap(open: () => boolean, until: Promise<unknown>): Promise<void> {
    const { platform, texts } = this.use
    let isBlocked = false
    const buttons = [
      { text: texts.t('CANCEL'), answer: null, role: 'cancel' as const },
      { text: texts.t('CONTINUE'), answer: null, onTap: () => void (isBlocked = !open()) },
    ]
    await platform.dialogs.alert({ message: texts.t('THE_PAGE_IS_READY'), buttons, until })
    if (isBlocked) void this.alert(texts.t('YOUR_BROWSER_HAS_BLOCKED_THE_PAGE___'))
  }

  openLink(link: string): void {
    const { address, where } = linkTarget(link)
    this.use.platform.browser.open(address, where)
  }

  hideKeyboard(): void {
    this.use.platform.keyboard.hide()
  }
}
