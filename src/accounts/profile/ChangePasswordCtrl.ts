import { computed, reactive } from 'vue'
import { Busy } from '../../foundation/screens/Busy'
import type { Services } from '../../foundation/services'
import type { Refusal } from '../../foundation/texts/refusal'
import { brokenRules, firstRefusal, type PasswordOwner } from '../password/policy'

/** Replaces the password, and the session's token with it. */
export class ChangePasswordCtrl {
  readonly state = reactive({ oldPassword: '', newPassword: '', newPasswordConfirm: '' })
  readonly busy = new Busy()
  readonly flags = computed(() => brokenRules(this.state.newPassword, this.owner))

  constructor(
    private readonly use: Services,
    private readonly owner: PasswordOwner,
    private readonly done: () => void,
  ) {}

  async tryChangePassword(): Promise<void> {
    const { account, notices, texts } = this.use
    const { oldPassword, newPassword, newPasswordConfirm } = this.state
    const refusal = this.refusal()
    if (refusal) {
      void notices.tellProblem(refusal.title, refusal.message)
      return
    }
    await this.busy.run(async () => {
      try {
        const reply = await account.changePassword(oldPassword, newPassword, newPasswordConfirm)
        if (reply?.access_token) await this.swapToken(reply.access_token)
        this.done()
        void notices.alert(texts.t('YOUR_PASSWORD_HAS_BEEN_CHANGED'), texts.t('SUCCESS'))
      } catch {
        void notices.alert(texts.t('THERE_WAS_AN_ERROR_CHANGING_YOUR_PASSWORD'), texts.t('ERROR'))
      }
    })
  }

  private refusal(): Refusal | null {
    const { oldPassword, newPassword, newPasswordConfirm } = this.state
    if (!oldPassword) return { message: 'PLEASE_ENTER_YOUR_CURRENT_PASSWORD', title: 'CURRENT_PASSWORD' }
    if (!newPassword || !newPasswordConfirm)
      return { message: 'PLEASE_ENTER_A_NEW_PASSWORD', title: 'NEW_PASSWORD' }
    if (newPassword !== newPasswordConfirm)
      return { message: 'YOUR_ENTERED_PASSWORDS_DO_NOT_MATCH', title: 'ERROR' }
    return firstRefusal(newPassword, this.flags.value)
  }

  /** Keeps the new token: the old one no longer opens anything. */
  private async swapToken(token: string): Promise<void> {
    if (await this.use.session.keep(token))
      this.use.actions.record('customer change password token swapped', { anonymousLogin: false })
  }
}
