export type TextValues = Readonly<Record<string, string | number | null | undefined>>

/** Replaces each `{{name}}` by the value of that name. A missing value leaves nothing behind. */
export function fill(text: string, values: TextValues = {}): string {
  return text.replace(/\{\{\s*(\w+)\s*\}\}/g, (_placeholder, name: string) => String(values[name] ?? ''))
}
