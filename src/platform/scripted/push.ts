import type { PushAbility, PushMessage } from '../platform'

export class ScriptedPush implements PushAbility {
  answer: 'granted' | 'denied' | 'unavailable' = 'granted'
  tags: Record<string, string> = {}
  private handlers: Parameters<PushAbility['start']>[1] | null = null

  start(_applicationId: string, handlers: Parameters<PushAbility['start']>[1]): void {
    this.handlers = handlers
  }

  requestPermission = async () => this.answer
  userId = async () => 'push-user'

  setTags(tags: Record<string, string>): void {
    this.tags = tags
  }

  receive(message: PushMessage): void {
    this.handlers?.received(message)
  }

  open(message: PushMessage, buttonId = ''): void {
    this.handlers?.opened(message, buttonId)
  }
}
