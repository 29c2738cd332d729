const RETRY_INTERVAL = 3_000

/** What Ionic does for the whole app, such as the phone's back button and its keyboard. The first screen needs none. */
export async function startIonic(): Promise<void> {
  try {
    const { defineCustomElement } = await import('@ionic/core/components/ion-app.js')
    defineCustomElement()
  } catch {
    setTimeout(() => void startIonic(), RETRY_INTERVAL)
  }
}
