export interface DocumentsAbility {
  /** Makes an A4 document of a whole HTML page, and hands it on under that name. Rejects when that can't be done. */
  sharePdf(html: string, name: string): Promise<void>
}
