import { computed, shallowReactive, shallowRef } from 'vue'
import { askAgain } from '../screens/askAgain'
import { Lifetime } from '../screens/Lifetime'
import type { Services } from '../services'
import { settledWithin } from '../settledWithin'
import { askOnce } from '../values/askOnce'
import { renew } from '../values/copy'
import { recordOf, type Reader } from '../values/reader'
import { capitalizeFirstLetter } from '../values/text'
import english from './english.json'
import { fill, type TextValues } from './fill'
import { formatMessage } from './formatMessage'
import type { MessageKey, TextKey } from './keys'
import { fetchLaterTexts, laterTexts } from './laterTexts'

/** The backend leaves a text out by sending null. */
type Table = Readonly<Record<string, unknown>>

/** Milliseconds after which built-in English stands in for texts of the backend that don't come. */
const PATIENCE = 1_000

/** Every text of the app by its key: in the active language, else in English, else the key itself. */
export class TextService {
  readonly state = shallowReactive({ language: 'en' })

  /** What the backend supplied for each language, English included. */
  private readonly tables = shallowReactive<Record<string, Table>>({})
  /** The tables in use. The first that has a text counts. */
  private readonly active = computed(() =>
    [this.tables[this.state.language], this.tables.en, english as Table, laterTexts.value].filter(
      (table) => table !== undefined,
    ),
  )
  /** English that stands in for texts of the backend, should they never arrive. It is loaded after the first screen. */
  private readonly ofBackend = shallowRef<Table>({})
  private readonly address: string
  private choices = 0
  /** Languages whose texts are on their way, so that a second choice of the same language doesn't load them twice. */
  private readonly coming = new Map<string, Promise<void>>()

  constructor(private readonly use: Services) {
    // The partner's main backend has the texts for every country.
    const { addresses, partnerId } = use.build.settings
    this.address = `${addresses.partners[partnerId] ?? ''}/translation/list`
  }

  t(key: TextKey, values?: TextValues): string {
    return this.lookUp(key, values)
  }

  /** The text with a full stop. Another sentence may follow. */
  sentence(key: TextKey, values?: TextValues): string {
    return this.t(key, values) + this.t('FULL_STOP')
  }

  question(key: TextKey, values?: TextValues): string {
    return this.t(key, values) + this.t('QUESTION_MARK')
  }

  /** The text with a capital at each word, as most alerts have their titles. */
  title(key: TextKey, values?: TextValues): string {
    return capitalizeFirstLetter(this.t(key, values))
  }

  /** The text of a key that comes in a record of the backend. What is no key comes back as it is. */
  lookUp(key: string, values?: TextValues): string {
    const text = this.find(key)
    return text === undefined ? key : fill(text, values)
  }

  /** A text in message format: one with plurals. */
  message(key: MessageKey, values?: TextValues): string {
    const text = this.find(key)
    return text === undefined ? key : formatMessage(text, this.state.language, values)
  }

  /**
   * Answers with the active language once the texts for it are there. Rejects when they can't be had, and the
   * language before it stays. The newest choice counts, however late the texts of an older one arrive.
   */
  async changeLanguage(language: string): Promise<string> {
    // Throws for an unknown code, with which dates and numbers would break every screen.
    Intl.getCanonicalLocales(language)
    const choice = ++this.choices
    // English is built in, and needs no answer.
    if (language !== 'en' && !this.tables[language])
      await askOnce(this.coming, language, () => this.load(language))
    if (choice === this.choices) this.state.language = language
    return this.state.language
  }

  /** Asks the backend for its English texts until it has them: without, some words of the first screens are missing. */
  async start(): Promise<void> {
    const load = () => this.load('en')
    const loaded = load()
    // Nobody calls `refresh` before people have signed in.
    void settledWithin(PATIENCE, loaded).then(() => this.tables.en ?? this.standIn())
    await loaded.catch(() => void askAgain(this.use, new Lifetime(), load))
  }

  /** Asks the backend again for the texts in use, once the first screen stands. What can't be had stays as it is. */
  async refresh(): Promise<void> {
    void fetchLaterTexts().catch(() => {})
    this.standIn()
    const languages = new Set(['en', this.state.language])
    await Promise.allSettled([...languages].map((language) => this.load(language)))
  }

  private standIn(): void {
    void Promise.all([import('./backendEnglish.json'), import('./siteEnglish.json')]).then(
      ([words, texts]) => (this.ofBackend.value = { ...words.default, ...texts.default }),
      () => {},
    )
  }

  /**
   * While the app starts, the texts of its last run are enough, so that people read their language without a signal,
   * too.
   */
  private async load(language: string): Promise<void> {
    const address = `${this.address}?lang=${encodeURIComponent(language)}`
    const reply = await this.use.http.cached(address, tableReader, { plainCache: true })
    if (!reply) throw new Error('The backend sent no table of texts')
    this.tables[language] = renew(this.tables[language], reply)
  }

  private find(key: string): string | undefined {
    for (const table of this.active.value) {
      const text = textIn(table, key)
      if (text !== undefined) return text
    }
    return textIn(this.ofBackend.value, key)
  }
}

/** A text such as "constructor" is no key. */
function textIn(table: Table, key: string): string | undefined {
  const text = Object.hasOwn(table, key) ? table[key] : undefined
  return typeof text === 'string' ? text : undefined
}

/** Keys are in capitals, unlike the fields of a record that tells of an error. */
const tableReader: Reader<Table> = {
  read(reply) {
    const table = recordOf<Table>({}).read(reply)
    return table && Object.keys(table).every((key) => key === key.toUpperCase()) ? table : undefined
  },
}
