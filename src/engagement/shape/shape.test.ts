import { expect, onTestFinished, test, vi } from 'vitest'
import { passTime } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { buildShapeUrl, isShapeOriginUrl } from './shapeAddress'
import { ShapeCtrl } from './ShapeCtrl'
import { ShapeFrame } from './ShapeFrame'

const origin = 'https://survey.example'

test('the address tells the platform who answers, and where', async () => {
  const digest = '73475cb40a568e8da8a045ced110137e159f890ac4da883b6b17dc651b3a8049'
  expect(await buildShapeUrl(origin, 42, 7)).toBe(`${origin}/login?token=${digest}%3A%3A7`)
})

test.each([
  ['https://survey.example/winter?q=1', true],
  ['http://survey.example/winter', false],
  ['https://survey.example:8443/', false],
  ['https://survey.example.elsewhere.example/', false],
  ['app.perks', false],
  ['', false],
])('"%s" leads to the surveys: %s', (link, leads) => expect(isShapeOriginUrl(origin, link)).toBe(leads))

/** A page that keeps what it is asked. */
const surveyPage = () => {
  const asked: { requestId: string; payload: { reason: string } }[] = []
  return { asked, postMessage: (message: never) => void asked.push(message) }
}

test('only the page in the frame answers, and only what it was asked', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const page = surveyPage()
  const source = page as unknown as Window
  const frame = new ShapeFrame(origin)
  expect((await frame.sendRequestSurveyStatus('manual_check')).type).toBe('REQUEST_NOT_SENT')

  frame.attachToIframe(page)
  const first = frame.sendRequestSurveyStatus('manual_check')
  const meanwhile = frame.sendRequestSurveyStatus('close_button')
  const { requestId } = page.asked[0]!
  const answer = { type: 'SURVEY_STATUS', source: 'shape-iframe', requestId, payload: 'false' }
  frame.hear({ origin: 'https://elsewhere.example', source, data: answer })
  frame.hear({ origin, source: surveyPage() as unknown as Window, data: answer })
  frame.hear({ origin, source, data: { ...answer, source: 'somebody' } })
  frame.hear({ origin, source, data: { ...answer, requestId: 'earlier' } })
  frame.hear({ origin, source, data: '{"type":' })
  frame.hear({ origin, source, data: null })
  const told = { messageType: 'SURVEY_STATUS', source: 'shape-iframe', requestId, data: { done: 3 } }
  frame.hear({ origin, source, data: JSON.stringify(told) })
  expect(await first).toMatchObject({ type: 'SURVEY_STATUS', payload: { done: 3 }, requestId })
  expect(await meanwhile).toBe(await first)
  expect(page.asked).toHaveLength(1)

  const late = frame.sendRequestSurveyStatus('manual_check')
  await vi.advanceTimersByTimeAsync(2_000)
  expect(await late).toMatchObject({ type: 'SURVEY_STATUS_TIMEOUT', requestId: null })
})

test('a silent survey is reported each time, and people hear of it once', async () => {
  const { backend, services, shown } = await startSignedIn()
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const life = new Lifetime()
  const ctrl = new ShapeCtrl(services, life)
  ctrl.pageLoaded(surveyPage())
  await passTime(45_000)
  expect(backend.site.surveys.length).toBeGreaterThan(6)
  expect(shown).toHaveLength(1)

  const before = backend.site.surveys.length
  const closing = Promise.all([ctrl.finish(), ctrl.finish()])
  await passTime(10_000)
  await closing
  await ctrl.finish()
  await vi.waitFor(() => expect(backend.site.surveys).toHaveLength(before + 1))
  expect(backend.site.surveys.at(-1)).toMatchObject({ buildingId: 1, inbound: { requestId: null } })
  expect(shown).toHaveLength(1)
})
