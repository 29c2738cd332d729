import type { ErrorReporting } from '../platform'

/** Remembers what was reported. */
export class ScriptedErrors implements ErrorReporting {
  started: { apiKey: string; version: string }[] = []
  reported: Error[] = []

  async start(apiKey: string, version: string): Promise<(error: Error) => void> {
    this.started.push({ apiKey, version })
    return (error) => void this.reported.push(error)
  }
}
