import { reactive } from 'vue'
import type { CustomerPromotion, SurveyAnswer, SurveyQuestion } from '../../catalogue/records/promotions'
import { Busy } from '../../foundation/screens/Busy'
import { DOUBLE_TAP } from '../../platform/quickTaps'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import { anonymousSurveyPartners } from '../../foundation/settings/clients/surveys'

export const MAX_ANSWER = 255

/** One question after the other. Each may be left without an answer. */
export class SurveyCtrl {
  readonly questions: readonly SurveyQuestion[]
  readonly state
  readonly busy = new Busy()
  readonly mayBeAnonymous: boolean
  private askedAt = 0

  constructor(
    private readonly use: Services,
    { questions = [] }: CustomerPromotion,
  ) {
    this.questions = questions.toSorted((a, b) => a.question_number - b.question_number)
    this.mayBeAnonymous = anonymousSurveyPartners.includes(use.build.settings.partnerId)
    this.state = reactive({
      index: 0,
      isAnonymous: false,
      answers: this.questions.map(({ question_id, question_number }): SurveyAnswer => ({
        question_id,
        question_number,
      })),
    })
  }

  get question(): SurveyQuestion {
    return this.questions[this.state.index]!
  }

  get answer(): SurveyAnswer {
    return this.state.answers[this.state.index]!
  }

  get isLast(): boolean {
    return this.state.index === this.questions.length - 1
  }

  /** The ids of the given answers that were chosen. */
  get chosen(): string[] {
    const { answer_id, answer_list = [] } = this.answer
    return answer_id === undefined ? answer_list.map((one) => one.answer_id) : [`${answer_id}`]
  }

  write(text: string): void {
    this.askedAt = 0
    this.answer.answer_text = text
  }

  choose(id: string): void {
    const { answer, chosen, question } = this
    this.askedAt = 0
    if (question.answer_type === 1) {
      const given = question.preDefinedAnswers?.find(({ answer_id }) => `${answer_id}` === id)
      answer.answer_id = given?.answer_id
      answer.answer_text = given?.answer_text
    } else {
      const ids = chosen.includes(id) ? chosen.filter((one) => one !== id) : [...chosen, id]
      answer.answer_list = ids.map((answer_id) => ({ answer_id }))
    }
  }

  /** True once all answers have arrived. Until then, what was written stays. */
  async goOn(): Promise<boolean> {
    if (Date.now() - this.askedAt < DOUBLE_TAP || !this.mayGoOn()) return false
    if (this.isLast) return (await this.busy.run(() => this.send())) ?? false
    this.askedAt = Date.now()
    this.state.index += 1
    return false
  }

  /** Whether the answer is short enough. If not, people are told. */
  private mayGoOn(): boolean {
    const { answer_type, question_text: field } = this.question
    if (answer_type !== 0 || (this.answer.answer_text ?? '').length <= MAX_ANSWER) return true
    const { notices, texts } = this.use
    void notices.alert(texts.t('_FIELD__LENGTH_EXCEEDS__MAX_', { field, max: MAX_ANSWER }), field)
    return false
  }

  private async send(): Promise<boolean> {
    const { notices, platform, promotions, texts } = this.use
    try {
      await promotions.submitSurveyAnswers(this.state.answers, this.state.isAnonymous)
      return true
    } catch (refusal) {
      const reason = texts.t(reasonOf(refusal, platform))
      notices.toast(`${texts.t('ERROR_WHILE_SUBMITTING_SURVEY')}${texts.t('COLON')} ${reason}`)
      return false
    }
  }
}
