import { shallowRef } from 'vue'

/** The English of windows and of screens that few people open: it comes with the first of them. */
export const laterTexts = shallowRef<Readonly<Record<string, string>>>({})

export async function fetchLaterTexts(): Promise<void> {
  laterTexts.value = (await import('./laterEnglish.json')).default
}

/** Loads a module that needs the later texts, and them with it. */
export async function withLaterTexts<Module>(load: () => Promise<Module>): Promise<Module> {
  const [module] = await Promise.all([load(), fetchLaterTexts()])
  return module
}
