/** Whom an identity platform has signed in. It goes to the backend as it comes. */
export type PhoneAccount = Record<string, unknown>

/** Sign-ins that the phone offers by itself. They reject when the person cancels or the phone fails. */
export interface PhoneAccounts {
  /** Asks for the full name and the e-mail address. */
  apple(): Promise<PhoneAccount | 'unavailable'>
  /** Lets the person choose the account anew each time. */
  google(webClientId: string | null): Promise<PhoneAccount | 'unavailable'>
  microsoft(configuration: object): Promise<MicrosoftSignIn | 'unavailable'>
}

/** Both answer with null when nobody was signed in. */
export interface MicrosoftSignIn {
  silently(): Promise<PhoneAccount | null>
  interactively(): Promise<PhoneAccount | null>
}

export type CaptchaAnswer = { response: string } | 'closed' | 'unavailable'

/** Makes sure that a person is there, mostly without asking anything. */
export interface Captcha {
  /** The backend verifies the response, which counts once. */
  challenge(): Promise<CaptchaAnswer>
}
