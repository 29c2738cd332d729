/*
 * Holds the form for one concierge request and hands it over as text. Fields are written to
 * entered under the keys that the catalogue gives them, dropdowns through choose(). On submission
 * conciergeMessage turns them into lines, and that text goes to both the confirmation screen and
 * the chat.
 */
import { reactive } from 'vue'
import { Busy } from '../../foundation/screens/Busy'
import { chooseOne } from '../../foundation/screens/fetchLate'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { conciergeMessage, type ConciergeEventDetails } from './conciergeMessage'

/** One request to the concierge, field by field. */
export class ConciergeBasketCtrl {
  readonly entered: ConciergeEventDetails
  readonly submitting = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.concierge-basket'>,
  ) {
    use.actions.record('access page', { page: 'ConciergeBasketCtrl' })
    screen.onBack(() => this.back())
    this.entered = screen.remember(() => reactive<ConciergeEventDetails>({}))
  }

  get service() {
    return this.screen.params.conciergeService
  }

  get canWrite(): boolean {
    return this.use.supportChat.available
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  async choose(name: TextKey, key: string, values: readonly TextKey[]): Promise<void> {
    const { texts } = this.use
    const none = { id: '', name: texts.t('SELECT') }
    const choices = [none, ...values.map((value) => ({ id: value, name: texts.t(value) }))]
    // A field without an entry becomes the empty id, which is that of SELECT, so SELECT is marked
    // as chosen.
    const chosen = [String(this.entered[key] ?? '')]
    const answer = await chooseOne(this.use, this.screen.life, { title: texts.t(name), choices, chosen })
    // Undefined leaves the entry as it was. SELECT stores an empty string, and conciergeMessage
    // then leaves the field out.
    if (answer !== undefined) this.entered[key] = answer
  }

  /** Opens the confirmation, and over it the chat with the written request. People must send it there. */
  async openConciergeOrderPage(): Promise<void> {
    const { navigation, supportChat, texts } = this.use
    const preFillMessage = conciergeMessage(this.service, this.entered, (key) => texts.t(key))
    // The navigation is awaited first, because the chat has to open over the confirmation.
    await this.submitting.run(async () => {
      await navigation.go('app.concierge-order', { preFillMessage })
      await supportChat.write(preFillMessage)
    })
  }
}
