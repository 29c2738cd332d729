import type { LocationAbility, PermissionStatus, Position } from '../platform'

/** A phone whose place, settings and person a test decides by writing the fields. */
export class ScriptedLocation implements LocationAbility {
  enabled = true
  status: PermissionStatus = 'GRANTED_WHEN_IN_USE'
  /** What the person answers to the question for permission. */
  willAnswer: PermissionStatus = 'GRANTED_WHEN_IN_USE'
  place: Position | null = null

  async isEnabled(): Promise<boolean> {
    return this.enabled
  }

  async permission(): Promise<PermissionStatus> {
    return this.status
  }

  async requestPermission(): Promise<PermissionStatus> {
    this.status = this.willAnswer
    return this.status
  }

  async position(): Promise<Position | 'denied' | 'unavailable'> {
    if (!this.enabled) return 'unavailable'
    if (!this.status.startsWith('GRANTED')) return 'denied'
    return this.place ?? 'unavailable'
  }
}
