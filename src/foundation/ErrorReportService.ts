import type { SendError } from '../platform/platform'
import type { Services } from './services'

/** Where unexpected errors go: to the partner's error-reporting service, or without one to the action log. */
export class ErrorReportService {
  private apiKey: string | null = null
  private send: SendError
  /** The signed-in person's e-mail address; empty for nobody. */
  private user = ''
  /** An error that comes with every drawn frame is told once. */
  private readonly recorded = new Set<string>()

  constructor(private readonly use: Services) {
    this.send = (error) => this.record(error)
  }

  /** Starts the service, once. Called with every partner record. */
  async install(apiKey: string): Promise<void> {
    if (apiKey === this.apiKey) return
    this.apiKey = apiKey
    try {
      this.send = await this.use.platform.errors.start(apiKey, this.use.build.getBuild())
    } catch {
      this.apiKey = null
    }
  }

  /** Says whose errors follow. */
  identify(email: string): void {
    this.user = email
  }

  /** Reports an error. Never fails, whatever it gets. */
  readonly report = (thrown: unknown): void => {
    if (import.meta.env.DEV) console.error(thrown)
    this.send(thrown instanceof Error ? thrown : new Error(String(thrown)), this.user)
  }

  private record({ message, stack = '' }: Error): void {
    if (this.recorded.has(message)) return
    this.recorded.add(message)
    this.use.actions.record('unexpected error', { message, stack: stack.slice(0, 2000) }, false, true)
  }
}
