import { beforeEach, expect, test, vi } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { openSurvey } from './openSurvey'
import type { SurveyCtrl } from './SurveyCtrl'

let phone: Awaited<ReturnType<typeof startSignedIn>>
let now: number
beforeEach(async () => {
  phone = await startSignedIn('session-of-tom')
  const [, survey] = await phone.services.promotions.promotions()
  const choice = { ...survey!.questions![0]!, question_id: 23, question_number: 3, answer_type: 1 }
  // The app puts questions in order, however the backend does.
  survey!.questions!.unshift(choice)
  now = Date.now()
  const clock = vi.spyOn(Date, 'now').mockImplementation(() => now)
  return () => clock.mockRestore()
})

/** People read a question before they answer it. */
const read = () => (now += 1_000)

async function open(): Promise<SurveyCtrl> {
  await openSurvey(phone.services, new Lifetime(), 2)
  return phone.opened.at(-1)!.props.ctrl as SurveyCtrl
}

test('each kind of answer is sent in its own way, and one left out with its question alone', async () => {
  const ctrl = await open()
  for (const id of ['211', '213', '211']) ctrl.choose(id)
  expect([ctrl.question.question_number, ctrl.chosen, ctrl.isLast]).toEqual([1, ['213'], false])
  await ctrl.goOn()
  read()
  await ctrl.goOn()
  for (const id of ['211', '212']) ctrl.choose(id)
  expect([ctrl.chosen, ctrl.isLast, await ctrl.goOn()]).toEqual([['212'], true, true])
  expect(phone.backend.site.surveyAnswers).toEqual([
    {
      answers: [
        { question_id: 21, question_number: 1, answer_list: [{ answer_id: '213' }] },
        { question_id: 22, question_number: 2 },
        { question_id: 23, question_number: 3, answer_id: 212, answer_text: 'Hot dishes' },
      ],
      anonymousSurvey: false,
    },
  ])
})

test('a double tap passes over no question, and too long an answer keeps people at theirs', async () => {
  const ctrl = await open()
  await Promise.all([ctrl.goOn(), ctrl.goOn()])
  expect(ctrl.question.question_number).toBe(2)
  ctrl.write('x'.repeat(256))
  await ctrl.goOn()
  expect([ctrl.question.question_number, phone.shown.length]).toEqual([2, 1])
  ctrl.write('x'.repeat(255))
  await ctrl.goOn()
  expect(ctrl.question.question_number).toBe(3)
})

test('answers that couldn’t be sent stay, and go with the next tap', async () => {
  const ctrl = await open()
  ctrl.state.isAnonymous = true
  for (let step = 0; step < 2; step += 1) {
    await ctrl.goOn()
    read()
  }
  phone.backend.faults.set('/customer/surveySubmission', { kind: 'offline' })
  expect(await ctrl.goOn()).toBe(false)
  expect(phone.shown).toMatchObject([{ message: expect.stringContaining('Error while submitting survey') }])
  phone.backend.faults.clear()
  expect(await Promise.all([ctrl.goOn(), ctrl.goOn()])).toEqual([true, false])
  expect(phone.backend.site.surveyAnswers).toMatchObject([{ anonymousSurvey: true }])
})

test('a survey opens even without questions, but nothing else does, nor one that is gone', async () => {
  const { promotions } = phone.services
  promotions.getPromotions()[1]!.questions = []
  for (const id of [1, 2, 4711]) await openSurvey(phone.services, new Lifetime(), id)
  expect(phone.opened.map(({ props }) => (props.ctrl as SurveyCtrl).questions)).toEqual([[]])
})
