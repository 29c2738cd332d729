import type { DocumentsAbility } from '../platform'

/** Keeps what was shared, by its name. */
export class ScriptedDocuments implements DocumentsAbility {
  available = true
  readonly shared = new Map<string, string>()

  async sharePdf(html: string, name: string): Promise<void> {
    if (!this.available) throw new Error('This phone makes no documents')
    this.shared.set(name, html)
  }
}
