const TWO_DAYS = 2 * 24 * 60 * 60_000

/** Credentials with which a phone may later have its queued orders placed, and do nothing else. */
export class OfflineCredentials {
  private readonly issued = new Map<string, { customerId: number; validUntil: number }>()

  issue(customerId: number) {
    const credential = crypto.randomUUID()
    const validUntil = Date.now() + TWO_DAYS
    this.issued.set(credential, { customerId, validUntil })
    return { credential, validUntil }
  }

  /** Id of the customer whose orders a credential places; undefined once it has run out. */
  customerOf(credential: unknown): number | undefined {
    const known = this.issued.get(String(credential))
    return known && known.validUntil > Date.now() ? known.customerId : undefined
  }
}
