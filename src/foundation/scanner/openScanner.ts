import type { Services } from '../services'
import type { TextKey } from '../texts/keys'

/** What the window says. */
export interface ScannerWords {
  title: TextKey
  /** What to hold the camera at. */
  scan: TextKey
  /** Where to find the code that is typed instead. */
  type: TextKey
}

export type ScannerAnswer = { code: string } | { error: unknown }

/**
 * Lets the person scan a code, or type it. Answers with the code, or null when the window was closed without one;
 * rejects when the camera fails. Whoever needs the camera's permission first uses `CodeScanner`.
 */
export async function openScanner(
  { platform }: Services,
  { knows, words }: { words: ScannerWords; knows?: (code: string) => boolean },
  hasCamera: boolean,
): Promise<string | null> {
  const { default: ScannerWindow } = await import('./ScannerWindow.vue')
  const props = { words, hasCamera, knows }
  const answer = await platform.windows.open(ScannerWindow, props, { full: true, vanishes: true }).answer
  if (!answer) return null
  if ('error' in answer) throw answer.error
  return answer.code
}
