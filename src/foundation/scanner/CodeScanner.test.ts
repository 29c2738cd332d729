import { expect, it, vi } from 'vitest'
import { startPhone } from '../../../testing/phone'
import type { PermissionStatus } from '../../platform/platform'
import { CodeScanner, type ScanProfile } from './CodeScanner'

const profile: ScanProfile = {
  log: 'Till',
  refusalLog: 'The till’s',
  words: { title: 'SCAN_CODE', scan: 'SCAN', type: 'ENTER_CODE' },
}

async function start() {
  const phone = await startPhone()
  const record = vi.spyOn(phone.services.actions, 'record')
  return { ...phone, record, scanner: new CodeScanner(phone.services, profile) }
}

const refused = expect.stringContaining('Access To The Camera Has Been Prohibited')

it.each<[string, PermissionStatus, (PermissionStatus | Error)[], number, string?]>([
  ['is allowed', 'GRANTED', [], 0],
  ['is allowed when asked', 'NOT_REQUESTED', ['GRANTED_WHEN_IN_USE'], 1],
  ['is allowed at the second question', 'DENIED_ONCE', ['DENIED_ONCE', 'GRANTED'], 2],
  ['is never allowed', 'DENIED_ONCE', ['DENIED_ONCE'], 2, 'The till’s Camera Authorisation status invalid'],
  ['is out of reach', 'RESTRICTED', [], 0, 'The till’s Camera Authorisation status invalid'],
  [
    'can’t be asked for',
    'NOT_REQUESTED',
    [new Error('x')],
    1,
    'Till Request Camera Authorization unsuccessful',
  ],
])('a camera that %s', async (_what, status, willAnswer, questions, problem) => {
  const { answers, camera, record, scanner, shown } = await start()
  Object.assign(camera, { status, willAnswer })
  if (!problem) answers.push({ code: ' 417 ' })
  const code = await scanner.scan()
  expect(camera.questions).toBe(questions)
  expect(code).toBe(problem ? null : '417')
  if (!problem) return
  expect(record).toHaveBeenCalledWith(problem, expect.anything(), true, ...(questions === 1 ? [true] : []))
  expect(shown).toEqual([{ kind: 'alert', title: 'Scan Unsuccessful', message: refused }])
})

it('without a camera, the code is typed and nobody is asked for one', async () => {
  const { answers, camera, opened, scanner } = await start()
  Object.assign(camera, { available: false, status: 'DENIED_ALWAYS' })
  answers.push({ code: '417' })
  expect(await scanner.scan()).toBe('417')
  expect(opened[0]!.props).toMatchObject({ hasCamera: false })
})

it.each([
  ['closed by the person', undefined, 'Till Scan Cancelled', []],
  [
    'finding blanks',
    { code: ' ' },
    'Till Scan unsuccessful',
    [expect.stringContaining('cannot be recognised')],
  ],
  ['failing', { error: new Error('in use') }, 'Till Scan Unsuccessful', [refused]],
])('a scanner %s gives no code', async (_how, answer, log, messages) => {
  const { answers, record, scanner, shown } = await start()
  answers.push(answer)
  expect(await scanner.scan()).toBeNull()
  expect(record.mock.calls.map(([title]) => title)).toEqual([log])
  expect(shown.map(({ message }) => message)).toEqual(messages)
})

it('scans once at a time', async () => {
  const { answers, scanner, shown } = await start()
  answers.push('OK', { code: '417' })
  const first = scanner.scan()
  expect(await scanner.scan()).toBeNull()
  expect(shown[0]?.message).toBe('Scan is already in progress. Please restart the app.')
  expect([await first, scanner.state.scanning]).toEqual(['417', false])
})
