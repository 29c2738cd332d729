import type { ErrorReporting, SendError } from '../platform'

/** Remembers what was reported. */
export class ScriptedErrors implements ErrorReporting {
  started: { apiKey: string; version: string }[] = []
  reported: { message: string; user: string }[] = []

  async start(apiKey: string, version: string): Promise<SendError> {
    this.started.push({ apiKey, version })
    return ({ message }, user) => void this.reported.push({ message, user })
  }
}
