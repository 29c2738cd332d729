import type { HttpReply } from '../../platform/platform'

/** The value that a reply carries: its JSON, else its text, else an empty record. */
export function parseReply({ text }: HttpReply): unknown {
  if (!text) return {}
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

export function succeeded({ status }: HttpReply): boolean {
  return status >= 200 && status < 300
}
