import type { TextKey } from '../../foundation/texts/keys'

/** Whether a new customer is 16 or older, by their own answer, and the consent of a guardian if not. */
export interface AgeConsent {
  verificationSteps: AgeStep
  /** Time of the answer, in milliseconds; null before it. */
  acceptedTime: number | null
  /** Token that goes with the code that was sent to the guardian. */
  secretToken: string
}

/** `verified`: the person is 16 or older, or their guardian agrees. */
export type AgeStep = 'question' | 'guardianEmail' | 'guardianCode' | 'verified'

export type AgeEvent =
  | { type: 'answered'; over16: boolean; now: number }
  | { type: 'codeSent'; secretToken: string }
  | { type: 'codeAccepted' }

export const noAgeConsent: AgeConsent = { verificationSteps: 'question', acceptedTime: null, secretToken: '' }

export function afterAgeEvent(consent: AgeConsent, event: AgeEvent): AgeConsent {
  if (event.type === 'codeSent')
    return { ...consent, secretToken: event.secretToken, verificationSteps: 'guardianCode' }
  if (event.type === 'codeAccepted') return { ...consent, verificationSteps: 'verified' }
  const verificationSteps = event.over16 ? 'verified' : 'guardianEmail'
  return { ...consent, acceptedTime: event.now, verificationSteps }
}

/** Why the person can't go on. Null: they can. */
export function ageRefusal({ verificationSteps }: AgeConsent): TextKey | null {
  if (verificationSteps === 'verified') return null
  return verificationSteps === 'question' ? 'PLEASE_ACCEPT_AGE_CONSENT' : 'AGE_IS_LESS_THAN_16_YEARS'
}
