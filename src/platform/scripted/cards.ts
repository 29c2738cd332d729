import type { CardField, CardLibrary, CardProblem, CardLibraries } from '../platform'

type Answer<Result> = { error: CardProblem } | ({ error?: undefined } & Result)

/** Gives the answers that a test has put here, and afterwards takes every card and payment. */
export class ScriptedCards implements CardLibraries {
  readonly setups: (Answer<{ setupIntent: { payment_method: string } }> | Error)[] = []
  readonly payments: (Answer<{ paymentIntent: { id: string } }> | Error)[] = []
  /** What it was opened with, and the secrets it was given. */
  readonly opened: { key: string; account?: string }[] = []
  readonly secrets: string[] = []
  /** False: the library can't be had. */
  available = true

  async open(key: string, account?: string): Promise<CardLibrary> {
    if (!this.available) throw new Error('No library')
    this.opened.push({ key, account })
    return {
      createCardField: (): CardField => ({
        mount() {},
        handleCardSetup: async (secret) =>
          this.answer(secret, this.setups, { setupIntent: { payment_method: 'pm_new' } }),
        hideKeyboard() {},
        destroy() {},
      }),
      handleCardPayment: async (secret) =>
        this.answer(secret, this.payments, { paymentIntent: { id: 'pi_paid' } }),
    }
  }

  private answer<Result>(secret: string, answers: (Result | Error)[], usual: Result): Result {
    this.secrets.push(secret)
    const answer = answers.shift() ?? usual
    if (answer instanceof Error) throw answer
    return answer
  }
}
