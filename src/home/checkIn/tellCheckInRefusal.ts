/*
 * Turns a refused decision into words for the person: a brief toast for a code of another site,
 * otherwise an entry in the action log and then an alert.
 */
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import type { CheckInDecision } from './decideCheckIn'

/**
 * A decision added to `CheckInDecision` becomes a refusal here by itself, and falls to the last
 * branch as an unrecognised code.
 */
type CheckInRefusal = Exclude<CheckInDecision, 'verify' | 'checkIn'>

/** Says why a code or a site leads nowhere. */
export function tellCheckInRefusal(use: Services, refusal: CheckInRefusal, buildingId: string): void {
  const log = (data: object, isError = false) =>
    use.actions.record('Check-in code unsuccessful', data, true, isError)
  if (refusal === 'otherSite') {
    use.notices.toast(use.texts.t('CHECK_IN_CODE_DOES_NOT_MATCH'))
  } else if (refusal === 'alreadyJoined') {
    log({ failure: 'already checked-in', buildingId })
    alertOf(use, 'YOU_ARE_ALREADY_CHECKED_IN_TO_THIS_BUILDING', 'PLEASE_TRY_AGAIN')
  } else {
    log({ error: 'code not recognised', buildingCode: buildingId }, true)
    alertOf(use, 'THE_CODE_CANNOT_BE_RECOGNISED', 'PLEASE_TRY_AGAIN_OR_CONTACT_CUSTOMER_SUPPORT')
  }
}

/** An alert of whole sentences about a check-in that didn't work. */
export function alertOf({ notices, texts }: Services, ...keys: TextKey[]): void {
  const message = keys.map((key) => texts.sentence(key)).join(' ')
  // Nobody waits for the alert, so callers go on while it is still open.
  void notices.alert(message, texts.title('CHECK_IN_UNSUCCESSFUL'))
}
