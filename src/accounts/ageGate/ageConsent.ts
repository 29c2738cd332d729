import type { TextKey } from '../../foundation/texts/keys'

/** A site's question whether its new customer is 16 or older, and the guardian's word for those who aren't. */
export interface AgeConsent {
  verificationSteps: AgeStep
  /** Time of the answer, in milliseconds; null before it. */
  acceptedTime: number | null
  /** Token that belongs to the code that the guardian was sent. */
  secretToken: string
}

/** `verified`: 16 or older, by the own word or the guardian's. */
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

/** Reason why the person can't go on; null: they are old enough, or their guardian agrees. */
export function ageRefusal({ verificationSteps }: AgeConsent): TextKey | null {
  if (verificationSteps === 'verified') return null
  return verificationSteps === 'question' ? 'PLEASE_ACCEPT_AGE_CONSENT' : 'AGE_IS_LESS_THAN_16_YEARS'
}
