import { reactive } from 'vue'
import { guestToken } from '../../accounts/guestAccount'
import type { Lifetime } from '../../foundation/lifetime'
import type { Services } from '../../foundation/services'

type Uses = Pick<Services, 'customer' | 'notices' | 'register' | 'session' | 'storage'>

/** Makes an account for somebody who begins without one, while the screen stays. */
export class GuestAccess {
  readonly state = reactive({ isGuestLoginOn: false })
  private attempt: Promise<boolean> | null = null

  constructor(
    private readonly use: Uses,
    private readonly life: Lifetime,
  ) {}

  /** False, after a notice, when there is no account. The next call tries again. */
  open(): Promise<boolean> {
    this.attempt ??= this.make().then((opened) => {
      if (!opened) this.attempt = null
      return opened
    })
    return this.attempt
  }

  private async make(): Promise<boolean> {
    const { customer, session, storage } = this.use
    if (await storage.localTokenExists().catch(() => false)) return true
    this.state.isGuestLoginOn = true
    try {
      const token = await guestToken(this.use)
      // Somebody who has gone on to sign in must not become a guest again.
      if (!token || this.life.ended || !(await session.begin(token, 'guest'))) return false
      customer.retrieve().catch(() => {})
      return true
    } finally {
      this.state.isGuestLoginOn = false
    }
  }
}
