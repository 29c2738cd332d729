interface SignIn {
  /** Name of the sign-in in the action log. */
  type: string
  /** True: the first screen offers to link a campus card. */
  newLogin?: boolean
  /** True for a guest's session. */
  anonymous?: boolean
  /** True where the phone's own Microsoft sign-in was used. */
  microsoft?: boolean
}

/** Every way to sign in, and what is special about it. */
const signIns = {
  browser: { type: 'SSO Response', newLogin: true },
  microsoft: { type: 'Microsoft OAuth SSO', newLogin: true, microsoft: true },
  apple: { type: 'appleLogin', newLogin: true },
  google: { type: 'googleLogin', newLogin: true },
  guest: { type: 'guest', anonymous: true },
  password: { type: 'password' },
  magicLink: { type: 'magicLogin' },
  loginCode: { type: 'passwordless' },
  deepLink: { type: 'app launch deep link' },
} satisfies Record<string, SignIn>

export type WayIn = keyof typeof signIns

export const signInBy = (way: WayIn): SignIn => signIns[way]

export interface SignOut {
  /** Name of the sign-out in the action log. */
  action?: string
  data?: Record<string, unknown>
  /** True where the backend has ended the session already. */
  endedByBackend?: boolean
}

/** Every way to sign out, and what is special about it. */
const signOuts = {
  menu: { action: 'customer logged out', data: { page: 'Menu' } },
  profile: { action: 'customer logged out', data: { page: 'Profile' } },
  termsDeclined: {
    action: 'clearing local token',
    data: { reason: 'customer backed out of accepting T&Cs' },
  },
  invalidToken: { action: 'clearing local token', data: { reason: 'invalid token' } },
  invalidTokenConfirmed: {
    action: 'clearing local token',
    data: { reason: 'invalid token, user confirmation' },
  },
  allSessions: {},
  accountDeleted: { endedByBackend: true },
} satisfies Record<string, SignOut>

export type WayOut = keyof typeof signOuts

export const signOutBy = (way: WayOut): SignOut => signOuts[way]

/**
 * From where a guest goes to sign in: a screen, to which they return, or the check-in to a site. A site that is for
 * guests only asks for no sign-in.
 */
export type SetOut = 'screen' | 'checkIn' | 'guestOnlyCheckIn'
