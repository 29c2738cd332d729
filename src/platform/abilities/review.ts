/** The phone's app store, where people tell others what they think of the app. */
export interface ReviewAbility {
  /** `inApp`: the app store asks above the app. `page`: only the app's page there does. `none`: there is no app store. */
  way(): Promise<'inApp' | 'page' | 'none'>
  /** Lets the app store ask, and tells each state of its window. Rejects when the window can't be shown. */
  ask(tell: (status: string) => void): Promise<void>
}
