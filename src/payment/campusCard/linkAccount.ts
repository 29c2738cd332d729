import { AccountChanged } from '../../foundation/http/AccountChanged'
import type { Services } from '../../foundation/services'
import { aText, recordOf } from '../../foundation/values/reader'
import type { LinkReply, TesselCredentials } from '../TesselAccountService'

const refusalReader = recordOf<LinkReply>({ 'errorMessage?': aText, 'errorTitle?': aText })

/**
 * Links a card with the proof that it is the customer's. A request that fails is a refusal without words. Null: the
 * customer has changed meanwhile, and nobody needs to hear of it.
 */
export async function linkAccount(use: Services, credentials: TesselCredentials): Promise<LinkReply | null> {
  try {
    return (await orLinkedAnyway(use, use.tesselAccounts.tesselAuthenticateDetails(credentials))) ?? {}
  } catch (refusal) {
    return refusal instanceof AccountChanged ? null : (refusalReader.read(refusal) ?? {})
  }
}

/** Looks into the customer's record whether the card is linked, where the answer is lost. */
export async function orLinkedAnyway<Reply>(
  { customer }: Services,
  answer: Promise<Reply>,
): Promise<Reply | { success: true }> {
  try {
    return await answer
  } catch (refusal) {
    if (refusal instanceof AccountChanged) throw refusal
    const record = await customer.retrieve().catch(() => null)
    if (record?.tesselRealId) return { success: true }
    throw refusal
  }
}
