/*
 * Asks the customer, clears the card's id at the backend, tells the outcome and fetches the
 * customer again.
 */
import { AccountChanged } from '../../foundation/http/AccountChanged'
import type { Services } from '../../foundation/services'

/** Unlinks the card once the customer is sure. The backend's record then tells whether it is linked. */
export async function unlinkCampusCard(use: Services): Promise<void> {
  const { actions, campusCard, customer, notices, texts } = use
  const question = texts.question('ARE_YOU_SURE_YOU_WANT_TO_UNLINK_YOUR_ACCOUNT')
  const isSure = await notices.confirm(question, texts.t('UNLINK_ACCOUNT'), {
    no: 'CANCEL',
    role: 'destructive',
  })
  if (!isSure) return
  actions.record('Customer unlink Tessel account attempt')
  try {
    await campusCard.updateTesselRealId('')
    actions.record('Customer unlink Tessel account success')
    void notices.alert(texts.t('YOUR_ACCOUNT_WAS_SUCCESSFULLY_UNLINKED'), texts.t('SUCCESS'))
  } catch (refusal) {
    // The account is another one by now, so neither a notice nor a new fetch is due.
    if (refusal instanceof AccountChanged) return
    actions.record('Customer unlink Tessel account failure')
    void notices.alert(texts.t('THERE_WAS_AN_ERROR_UNLINKING_YOUR_ACCOUNT'), texts.t('ERROR'))
  }
  // Reached after success and failure alike, while the notice may still be open. Its own failure
  // stays silent, as the outcome has been told.
  customer.retrieve().catch(() => {})
}
