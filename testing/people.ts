import type { Account } from '../backend/site/accounts'
import type { Site } from '../backend/site/site'

/** The account of somebody who uses the demonstration site, by their first name. */
export function personAt({ accounts }: Pick<Site, 'accounts'>, firstName: string): Account {
  const account = accounts.find(({ customer }) => customer.firstName === firstName)
  if (!account) throw new Error(`Nobody at the site is called ${firstName}`)
  return account
}
