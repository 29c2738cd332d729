import type { LinksAbility } from '../platform'

export class ScriptedLinks implements LinksAbility {
  private readonly listeners = new Set<(address: string) => void>()

  onLink(tell: (address: string) => void): () => void {
    this.listeners.add(tell)
    return () => this.listeners.delete(tell)
  }

  follow(address: string): void {
    for (const tell of this.listeners) tell(address)
  }
}
