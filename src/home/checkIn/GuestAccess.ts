import { reactive } from 'vue'
import { guestToken } from '../../accounts/guestAccount'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'

/** Makes a guest's account in the background for people who have none. */
export class GuestAccess {
  readonly state = reactive({ isGuestLoginOn: false })
  private attempt: Promise<boolean> | null = null

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {}

  /** Resolves once there is an account. False: it couldn't be made, and people were told. The next call tries again. */
  async open(): Promise<boolean> {
    const attempt = (this.attempt ??= this.make())
    try {
      return await attempt
    } finally {
      if (this.attempt === attempt) this.attempt = null
    }
  }

  /** Waits no longer for the present attempt. The next call of `open` begins another one, and only that counts. */
  giveUp(): void {
    this.attempt = null
  }

  private async make(): Promise<boolean> {
    const { customer, session, storage } = this.use
    // People who have signed in meanwhile must not become guests again.
    const isAsked = this.life.ask('guest account')
    const sameAccount = session.watch()
    const isWanted = () => isAsked() && sameAccount()
    if (await storage.localTokenExists().catch(() => false)) return true
    this.state.isGuestLoginOn = true
    try {
      const token = await guestToken(this.use, isWanted)
      if (!token || !(await session.begin(token, 'guest', isWanted))) return false
      customer.retrieve().catch(() => {})
      return true
    } finally {
      if (isAsked()) this.state.isGuestLoginOn = false
    }
  }
}
