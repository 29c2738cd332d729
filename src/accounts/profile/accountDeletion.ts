import type { Services } from '../../foundation/services'
import { tellFailure } from '../failure'

type Uses = Pick<Services, 'account' | 'actions' | 'notices' | 'platform' | 'session' | 'storage' | 'texts'>

export async function confirmDeletion({ actions, platform, texts }: Uses): Promise<boolean> {
  const sure = await platform.dialogs.alert({
    title: texts.t('WARNING'),
    message: texts.t('ARE_YOU_SURE_YOU_WANT_TO_DELETE_YOUR_ACCOUNT'),
    buttons: [
      { text: texts.t('YES'), answer: true, role: 'destructive' },
      { text: texts.t('NO'), answer: false, role: 'cancel' },
    ],
  })
  if (sure) actions.record('customer confirmed delete account')
  return sure ?? false
}

/** Ends the account and its session. A refusal is told; where the session has gone all the same, the entrance follows. */
export async function deleteAccount(use: Uses): Promise<void> {
  const { account, session, storage } = use
  try {
    const reply = await account.deactivate()
    if (reply?.success) return
    tellFailure(use, reply, 'ERROR')
  } catch (error) {
    tellFailure(use, error, 'ERROR')
  }
  if (!(await storage.localTokenExists())) await session.showEntrance()
}
