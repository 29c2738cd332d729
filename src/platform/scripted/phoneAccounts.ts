import type { MicrosoftSignIn, PhoneAccount, PhoneAccounts } from '../platform'

type Answer = PhoneAccount | null | Error

const given = async (answer: Answer) => {
  if (answer instanceof Error) throw answer
  return answer
}

/** Signs in whom a test has put here. An error is what the phone fails with; null is nobody. */
export class ScriptedPhoneAccounts implements PhoneAccounts {
  appleAccount: Answer = null
  googleAccount: Answer = null
  /** Answers of the phone's Microsoft sign-in; null: it has none. */
  microsoftAccounts: { silent: Answer; interactive: Answer } | Error | null = null

  apple = async () => (await given(this.appleAccount)) ?? 'unavailable'
  google = async () => (await given(this.googleAccount)) ?? 'unavailable'

  async microsoft(): Promise<MicrosoftSignIn | 'unavailable'> {
    const accounts = this.microsoftAccounts
    if (accounts instanceof Error) throw accounts
    if (!accounts) return 'unavailable'
    return {
      silently: () => given(accounts.silent),
      interactively: () => given(accounts.interactive),
    }
  }
}
