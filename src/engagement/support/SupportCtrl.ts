import { Query } from '../../foundation/screens/Query'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { FaqCategory } from '../FaqService'

/** Answers to common questions, and the way to the support for all others. */
export class SupportCtrl {
  readonly faqs: Query<FaqCategory[]>
  /** True until the backend says otherwise: people must find the answers to their earlier messages. */
  private hasConversations = true

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.support'>,
  ) {
    const { actions, faq } = use
    actions.record('access page', { page: 'Support' })
    screen.onBack(() => this.back())
    this.faqs = new Query(use, screen.life, () => faq.list())
    if (this.canWrite) void this.beginChat()
  }

  get canWrite(): boolean {
    return this.use.supportChat.available
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  showAnswer({ answer, question }: FaqCategory['faqs'][number]): void {
    void this.use.notices.alert(answer, question)
  }

  async openChat(): Promise<void> {
    const { supportChat } = this.use
    await (this.hasConversations ? supportChat.openConversations() : supportChat.write())
  }

  /** Opens the messenger with the question that people were sent here with, but not again when they come back. */
  private async beginChat(): Promise<void> {
    const { supportChat } = this.use
    const { preFillMessage } = this.screen.params
    const begun = this.screen.remember(() => ({ message: '' }))
    if (preFillMessage && begun.message !== preFillMessage) {
      begun.message = preFillMessage
      void supportChat.write(preFillMessage)
    }
    const known = await supportChat.hasPreviousMessages().catch(() => true)
    if (!this.screen.life.ended) this.hasConversations = known
  }
}
