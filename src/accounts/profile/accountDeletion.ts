import type { Services } from '../../foundation/services'

export async function confirmDeletion({ actions, notices, texts }: Services): Promise<boolean> {
  const question = texts.t('ARE_YOU_SURE_YOU_WANT_TO_DELETE_YOUR_ACCOUNT')
  const sure = await notices.confirm(question, texts.t('WARNING'), 'destructive')
  if (sure) actions.record('customer confirmed delete account')
  return sure
}

/** Deletes the account and ends its session. If only the session has ended, the entrance opens. */
export async function deleteAccount(use: Services): Promise<void> {
  const { account, notices, session, storage } = use
  try {
    const reply = await account.deactivate()
    if (reply?.success) return
    notices.tellFailure('ERROR', reply)
  } catch (error) {
    notices.tellFailure('ERROR', error)
  }
  if (!(await storage.localTokenExists())) await session.showEntrance()
}
