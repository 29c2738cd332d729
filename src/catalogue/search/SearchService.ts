import { shallowReactive } from 'vue'
import {
  FUZZY_MODE,
  STRING_SEARCH_MODE,
  SUB_STRING_MODE,
  type SearchMode,
} from '../../foundation/settings/catalogue'

type Match = (text: string, texts: readonly unknown[]) => boolean

/** Finds out whether a typed text fits the name of a store, an item or another entry of a list. */
export class SearchService {
  /** The fuzzy matcher, which comes with the first search; until then parts of words are looked for. */
  private readonly state = shallowReactive({ fuzzy: null as Match | null })
  private loading: Promise<void> | null = null

  search(text: unknown, texts: readonly unknown[] | null | undefined, mode?: SearchMode): boolean {
    if (typeof text !== 'string' || !text || !texts?.length) return false
    return this.matcher(mode)(text, texts)
  }

  /** The present matcher. Callers that keep answers ask again: another one may give others. */
  matcher(mode?: SearchMode): Match {
    const chosen = mode === FUZZY_MODE || mode === SUB_STRING_MODE ? mode : STRING_SEARCH_MODE
    if (chosen === FUZZY_MODE) void this.prepare()
    return chosen === FUZZY_MODE ? (this.state.fuzzy ?? containsPart) : containsPart
  }

  /**
   * Fetches the fuzzy matcher. Screens with a search field call this when they open, so that the first search has it.
   */
  prepare(): Promise<void> {
    this.loading ??= import('./fuzzy').then(
      ({ matchesFuzzily }) => void (this.state.fuzzy = matchesFuzzily),
      // The search goes on by parts of words without it, and asks again next time.
      () => void (this.loading = null),
    )
    return this.loading
  }
}

/** Finds parts of words, whatever their capitals. An entry that is no text ends the search. */
const containsPart: Match = (text, texts) => {
  const wanted = text.toLowerCase()
  const stop = texts.findIndex((candidate) => typeof candidate !== 'string')
  const searched = (stop < 0 ? texts : texts.slice(0, stop)) as readonly string[]
  return searched.some((candidate) => candidate.toLowerCase().includes(wanted))
}
