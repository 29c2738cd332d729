import type { CardCheck, CardVault, VaultForm } from '../platform'

/** Gives the answers that a test has put here, and afterwards takes every card. */
export class ScriptedCardVault implements CardVault {
  readonly checks: (CardCheck | Error)[] = []
  /** What it was asked with. */
  readonly requests: { reference: string; request: object }[] = []
  /** False: the library can't be had. */
  available = true

  async open(): Promise<VaultForm> {
    if (!this.available) throw new Error('No library')
    return {
      preauthorise: async (reference, request) => {
        this.requests.push({ reference, request })
        const check = this.checks.shift() ?? { result: 'Success', receiptId: reference }
        if (check instanceof Error) throw check
        return check
      },
      destroy() {},
    }
  }
}
