import type { Services } from '../services'

const firstProbe = 500
const interval = 30_000
const recheck = 15_000

/** Keeps the offline flags true to life while the app is in front. */
export class ConnectivityPolling {
  private timer: ReturnType<typeof setInterval> | undefined

  constructor(private readonly use: Services) {}

  /** Begins to watch the connection. Called once, at the start of the app. */
  start(): void {
    const { connection, platform } = this.use
    const { lifecycle, network } = platform
    // A probe that is already due still runs during a pause.
    lifecycle.onPause(() => clearInterval(this.timer))
    lifecycle.onResume(() => this.poll())
    network.onChange((online) => {
      if (!online) return
      // What was found without a network no longer holds: people go on at once.
      connection.setInternetOffline(false)
      connection.setServerOffline(false)
      this.probe()
    })
    this.poll()
  }

  private poll(): void {
    clearInterval(this.timer)
    setTimeout(() => this.probe(), firstProbe)
    this.timer = setInterval(() => this.probe(), interval)
  }

  private probe(): void {
    void this.use.http.checkConnectivity(false)
    setTimeout(() => {
      if (this.use.connection.isOffline) void this.use.http.checkConnectivity(false)
    }, recheck)
  }
}
