import { expect, test, vi } from 'vitest'
import { startBackend } from '../../../testing/backend'
import { startPhone } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { RegisterCtrl } from './RegisterCtrl'
import type { RegisterData } from './registerForm'

const jo: RegisterData = {
  email: 'pat.k@corp.test',
  firstName: 'Jo',
  lastName: 'Marsh',
  password: 'Tr7!hedge-wk',
}

async function open(
  typed: Partial<RegisterData> = {},
  { requiresAgeConsent = false, emailVerificationNeeded = false } = {},
) {
  const backend = startBackend()
  backend.site.partner.record.emailVerificationNeeded = emailVerificationNeeded
  const phone = await startPhone(backend)
  const ctrl = new RegisterCtrl(
    phone.services,
    await visit(phone.services, 'app.register', { requiresAgeConsent }),
  )
  Object.assign(ctrl.state.registerData, jo, typed)
  const { preferences } = ctrl
  const where = () => phone.services.navigation.current
  const created = () => phone.backend.requestsTo('/customer/create').length
  const settled = () => vi.waitFor(() => expect(preferences.busy.now).toBe(false))
  return { ...phone, ctrl, preferences, where, created, settled }
}

test.each<[Partial<RegisterData>, string, string, string]>([
  [{ firstName: ' ' }, 'firstName', 'First Name', 'Please enter your first name. '],
  [
    { firstName: ' J ', email: '' },
    'firstName',
    'First Name',
    'Please enter a valid first name of at least two letters. ',
  ],
  [{ lastName: '' }, 'lastName', 'Last Name', 'Please enter your last name. '],
  [{ email: 'pat.k' }, 'email', 'Email', 'Please enter your email address. '],
  [{ email: 'pat.k@corp' }, 'email', 'Invalid Email', 'Please enter a valid email address. '],
  [{ password: '' }, 'password', 'Password', 'Please enter a password. '],
  [
    { password: 'short' },
    'password',
    'Password Length',
    'Your password must be at least 12 characters long. ',
  ],
  [
    { password: 'Tr7!Marsh-wk' },
    'password',
    'Password Strength',
    'Your password must not contain any of your personal information. ',
  ],
])('a form with %j leads back to the %s', async (typed, field, title, message) => {
  const { ctrl, shown, opened } = await open(typed)
  expect(await ctrl.register()).toBe(field)
  expect(shown).toEqual([{ kind: 'alert', title, message }])
  expect(opened).toEqual([])
})

test('problems show once their field has been left, and go as soon as they are mended', async () => {
  const { ctrl } = await open({ email: '', password: '' })
  ctrl.leave('email')
  expect(ctrl.problem('email')).toBeUndefined()
  ctrl.state.registerData.email = 'pat.k@corp'
  ctrl.leave('email')
  expect(ctrl.problem('email')).toBe('Please enter a valid email address')
  expect(ctrl.problem('password')).toBeUndefined()
  ctrl.state.registerData.email = 'pat.k@corp.test'
  expect(ctrl.problem('email')).toBeUndefined()
})

test('a person under 16 registers with the code of a guardian', async () => {
  const { backend, ctrl, preferences, services, shown, said, where, created, settled } = await open(
    {},
    { requiresAgeConsent: true },
  )
  const { ageGate } = preferences
  expect(await ctrl.register()).toBeNull()
  preferences.promotions()
  ageGate.changeAgeConsent(false)
  preferences.promotions()
  expect(said()).toEqual(['Please accept age consent', 'Age is less than 16 years'])

  ageGate.state.guardianEmail = 'lee@corp.test'
  await ageGate.submitGuardianEmail()
  ageGate.state.accountTotp = backend.site.mailedCodes.sent.at(-1)!.code
  await ageGate.submitTotp()
  preferences.promotions()
  expect(shown.map(({ title }) => title)).toEqual(['Privacy Policy and T&Cs'])

  Object.assign(preferences.state, { accepted: true, promotionsOptIn: true })
  preferences.promotions()
  preferences.promotions()
  await settled()
  expect(created()).toBe(1)
  expect(where()).toMatchObject({ name: 'app.login', params: { email: jo.email, password: jo.password } })
  await vi.waitFor(() =>
    expect(backend.site.ageConsents).toEqual([{ acceptanceTime: ageGate.acceptedTime, username: jo.email }]),
  )
  const reply = await services.accountBackend.post('/mfa/secureLogin', {
    username: jo.email,
    password: jo.password,
  })
  expect(reply).toHaveProperty('access_token')
})

test('who wants no offers is asked once more, and registers all the same', async () => {
  const { opened, preferences, where, settled } = await open()
  preferences.state.accepted = true
  preferences.promotions()
  expect(opened).toHaveLength(1)
  await preferences.verificationCheck()
  await settled()
  expect(where()?.name).toBe('app.login')
})

test.each([
  [
    'the address has an account',
    'maya@harbour.test',
    undefined,
    'There is already an account with this email address.',
  ],
  [
    'nobody answers',
    jo.email,
    { kind: 'offline' as const },
    'Please check your network connection and try again. ',
  ],
])('when %s, it says so and keeps the form', async (_case, email, fault, message) => {
  const { backend, ctrl, preferences, shown, where } = await open({ email })
  backend.site.accounts[0]!.username = 'maya@harbour.test'
  if (fault) backend.faults.set('/customer/create', fault)
  await preferences.verificationCheck()
  expect(shown).toEqual([{ kind: 'alert', title: 'Registration Unsuccessful', message }])
  expect(ctrl.state.registerData).toEqual({ ...jo, email })
  expect([ctrl.busy, where()?.name]).toEqual([false, 'app.register'])
})

test('an account that waits for the link in an e-mail is not signed in', async () => {
  const { backend, preferences, shown, where } = await open()
  const body = { success: true, activationEmailSent: true, message: 'PLEASE_TRY_AGAIN' }
  backend.faults.set('/customer/create', { kind: 'refused', status: 200, body })
  await preferences.verificationCheck()
  expect(shown).toEqual([{ kind: 'alert', title: 'Success', message: 'Please try again' }])
  expect(where()).toMatchObject({ name: 'app.login', params: { email: jo.email, password: '' } })
})

test('an account is made also where the screen after it can’t be fetched', async () => {
  const { created, preferences, services, shown } = await open()
  vi.spyOn(services.navigation, 'go').mockRejectedValueOnce(new Error('Failed to fetch the module'))
  await preferences.verificationCheck()
  expect([created(), shown]).toEqual([1, []])
})

test('the address is proved by a code where the caterer wants it', async () => {
  const { backend, created, preferences, services, shown } = await open({}, { emailVerificationNeeded: true })
  const { sent } = backend.site.mailedCodes
  const prompt = vi.spyOn(services.platform.dialogs, 'prompt')

  prompt.mockResolvedValueOnce(null)
  await preferences.verificationCheck()
  prompt.mockResolvedValueOnce('wrong')
  await preferences.verificationCheck()
  expect([created(), shown.map(({ title }) => title)]).toEqual([0, ['Verification Failed']])

  await vi.waitFor(() => expect(sent).toHaveLength(2))
  prompt.mockImplementationOnce(() =>
    vi.waitFor(() => {
      expect(sent).toHaveLength(3)
      return sent[2]!.code
    }),
  )
  await preferences.verificationCheck()
  expect(sent[2]).toMatchObject({ email: jo.email, code: expect.stringMatching(/^\d{5}$/) })
  expect(created()).toBe(1)
  expect(prompt).toHaveBeenLastCalledWith(expect.objectContaining({ kind: 'digits' }))
})
