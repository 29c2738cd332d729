import type { Services } from '../../foundation/services'
import { confirmCode } from '../confirmCode'

/** Proves the address of a new account by a code that is sent there, where the caterer wants that. */
export async function isAddressProven(use: Services, email: string): Promise<boolean> {
  const { customer, partner } = use
  const { emailVerificationNeeded } = partner.load() ?? (await partner.whenLoaded())
  if (!emailVerificationNeeded) return true
  const code = oneTimeCode()
  customer.sendVerificationEmail(email, code).catch(() => {})
  return confirmCode(use, code)
}

/** A code of five digits, new for each attempt. */
function oneTimeCode(): string {
  const [random] = crypto.getRandomValues(new Uint32Array(1))
  return String(random! % 100_000).padStart(5, '0')
}
