import { shallowRef } from 'vue'

/** The English of windows and of screens that few people open: it comes with the first of them. */
export const laterTexts = shallowRef<Readonly<Record<string, string>>>({})

export async function fetchLaterTexts(): Promise<void> {
  laterTexts.value = (await import('./laterEnglish.json')).default
}

/** Code that needs them, once they are there. */
export async function withLaterTexts<Code>(load: () => Promise<Code>): Promise<Code> {
  const [code] = await Promise.all([load(), fetchLaterTexts()])
  return code
}
