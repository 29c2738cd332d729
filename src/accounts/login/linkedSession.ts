import type { CustomerUser } from '../../customer/records'
import { rolesOf } from '../../customer/roles'
import { validationReader, type Validation } from '../../customer/UserService'
import type { WayIn } from '../../customer/waysInAndOut'
import { PATIENCE } from '../../foundation/ConnectionService'
import type { Services } from '../../foundation/services'

/**
 * Starts the session that a link has brought. Anybody can send a link: nothing changes until the backend has named the
 * owner of the new session, and a customer who is signed in has agreed to leave.
 */
export async function enterByLink(use: Services, token: string, way: WayIn): Promise<void> {
  const { notices, session, texts, user } = use
  let owner: Validation | null
  // The screen shows nothing of this request, so a toast says when it takes long.
  const late = setTimeout(() => notices.toast(texts.t('SLOW_INTERNET_CONNECTION')), PATIENCE)
  try {
    owner = await user.ownerOf(token)
  } catch (refusal) {
    notices.tellFailure('LOGIN_UNSUCCESSFUL', refusal)
    return
  } finally {
    clearTimeout(late)
  }
  if (!owner) {
    void notices.tellProblem('LOGIN_UNSUCCESSFUL', 'LINK_BROKEN')
    return
  }
  // Only now: a guest account may have been made in the background meanwhile.
  const present = await customerHere(use)
  if (present?.userId === owner.userId) await session.renew(token, way)
  else if (!present || (await leavesFor(use, owner))) await session.completeSignIn(token, way)
}

/** Like `enterByLink`, for an e-mailed link. The backend accepts each link only once. */
export async function enterByMagicLink(use: Services, email: string, magicLinkToken: string): Promise<void> {
  const { login, notices } = use
  try {
    const reply = await login.passwordlessLogin(email, magicLinkToken)
    if (reply?.access_token) await enterByLink(use, reply.access_token, 'magicLink')
    else notices.tellFailure('LOGIN_UNSUCCESSFUL', reply)
  } catch (refusal) {
    notices.tellFailure('LOGIN_UNSUCCESSFUL', refusal)
  }
}

/** The customer who is signed in. Null: nobody, or a guest. While the app starts, stored answers tell. */
export async function customerHere(use: Services): Promise<CustomerUser | null> {
  const { account, accountBackend, customer, session, storage } = use
  if (!(await storage.localTokenExists().catch(() => false))) return null
  const roles = await account.retrieveRoles().catch(() => null)
  if (roles ? rolesOf(roles).anonymousLogin : session.state.anonymousLogin) return null
  const known = customer.getUser()
  if (known.userId) return known
  const validation = await accountBackend.cached('/customer/validate', validationReader).catch(() => null)
  return validation?.valid === false ? null : { userId: 0, username: '', ...validation }
}

function leavesFor({ notices, texts }: Services, { username: email }: Validation): Promise<boolean> {
  const question = texts.t('YOU_ARE_ALREADY_LOGGED_IN_LOG_IN_AS__EMAIL__INSTEAD', { email })
  return notices.confirm(question, texts.title('LOG_IN'), 'destructive')
}
