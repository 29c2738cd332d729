/*
 * Fetches the question list through a kept answer and gives each caller a copy labelled in the
 * active language.
 */
import { KeptAnswer } from '../foundation/http/KeptAnswer'
import type { Services } from '../foundation/services'
import { aText, listOf, recordOf } from '../foundation/values/reader'
import { relabelled } from '../foundation/texts/relabel'

export interface FaqCategory {
  name: string
  faqs: { question: string; answer: string }[]
}

const faqReader = recordOf<FaqCategory['faqs'][number]>({ question: aText, answer: aText })
const categoriesReader = listOf(recordOf<FaqCategory>({ name: aText, faqs: listOf(faqReader) }))

/** Questions that people ask often, asked for once in a run. */
export class FaqService {
  private readonly categories = new KeptAnswer(() =>
    this.use.accountBackend.get('/faq/list', categoriesReader),
  )

  constructor(private readonly use: Services) {}

  /** The questions in the active language. */
  async list(): Promise<FaqCategory[]> {
    const categories = await this.categories.get()
    // Read after the wait, so the language is the one active when the list is there. The kept
    // answer itself isn't labelled, so a later call in another language needs no new request.
    const { language } = this.use.texts.state
    return categories.map((category) => ({
      ...relabelled(category, language, ['name']),
      faqs: category.faqs.map((faq) => relabelled(faq, language, ['question', 'answer'])),
    }))
  }
}
