/** How checking in differs between people with an account and those who begin without one. */
export interface CheckInMode {
  /** Names the screen in the action log. */
  page: string
  /** True where the app begins here for people without an account: one is made for them. */
  isEntrance: boolean
  /** True: people who are in the site already are told so. */
  refusesJoined: boolean
  /** True: afterwards everybody may sign in, or go on as a guest. */
  leavesAsGuest: boolean
  /** The way to the support, and its name in the action log. */
  help: { inChat: boolean; button: string }
}

export const checkInModes = {
  'app.building-check-in': {
    page: 'Building Check-in',
    isEntrance: false,
    refusesJoined: true,
    leavesAsGuest: false,
    help: { inChat: false, button: 'Need Help?' },
  },
  'app.building-check-in-guest': {
    page: 'Building Check-in Guest',
    isEntrance: true,
    refusesJoined: false,
    leavesAsGuest: true,
    help: { inChat: true, button: "Don't have a code? Get in touch" },
  },
} as const satisfies Record<string, CheckInMode>

export type CheckInRoute = keyof typeof checkInModes
