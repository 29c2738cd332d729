import type { Partner } from '../../customer/partner'
import type { Lifetime } from '../../foundation/lifetime'
import type { Services } from '../../foundation/services'
import { confirmCode } from '../confirmCode'

type Uses = Pick<Services, 'customer' | 'notices' | 'partner' | 'platform' | 'texts'>

/** Where the caterer wants it, a code goes to the address of a new account, and the person types it here. */
export async function isAddressProven(use: Uses, life: Lifetime, email: string): Promise<boolean> {
  const { emailVerificationNeeded } = await findPartner(use, life)
  if (!emailVerificationNeeded) return true
  const code = oneTimeCode()
  use.customer.sendVerificationEmail(email, code).catch(() => {})
  return confirmCode(use, code)
}

/** Five digits, new for each attempt. */
function oneTimeCode(): string {
  const [random] = crypto.getRandomValues(new Uint32Array(1))
  return String(random! % 100_000).padStart(5, '0')
}

/** The caterer's record, also when another screen is asking for it at this moment. */
async function findPartner({ partner }: Uses, life: Lifetime): Promise<Partner> {
  for (;;) {
    try {
      return partner.load() ?? (await partner.retrieve())
    } catch (reason) {
      if (reason !== 'already loading') throw reason
      await new Promise<void>((resolve) => life.after(200, resolve))
    }
  }
}
