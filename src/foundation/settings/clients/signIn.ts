/** E-mail domains whose people can't sign in with a password, by partner. The backend isn't asked. */
export const refusedEmailDomains: Readonly<Record<number, readonly string[]>> = { 16: ['@retired.example'] }
