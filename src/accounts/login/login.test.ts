/*
 * Runs the sign-in controllers against a simulated phone and backend, from passwords, captchas and
 * second factors to e-mailed links and password resets. A test starts its own phone, prepares
 * `backend.faults` or `captcha.answers` before it acts, and then checks who owns the session, what
 * was shown or how many requests went out. A fault belongs to one path and stays in force until
 * another replaces it, so several attempts can meet the same one.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { demonstrationPassword } from '../../../backend/site/accounts'
import { accountOf } from '../../../backend/site/Sessions'
import { passTime } from '../../../testing/clock'
import { startPhone } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import type { RouteParams } from '../../foundation/navigation/routes'
import { ForgotPasswordCtrl } from './ForgotPasswordCtrl'
import { LoginCtrl } from './LoginCtrl'
import { LoginWithEmailCtrl } from './LoginWithEmailCtrl'

type Phone = Awaited<ReturnType<typeof startPhone>>

const maya = 'maya@harbour.example'
const priya = 'priya@harbour.example'
const sam = 'sam@harbour.example'

/**
 * `login` overwrites both fields before it submits. A test that wants to submit what already
 * stands there calls `ctrl.login` directly.
 */
async function open(params: Partial<RouteParams<'app.login'>> = {}) {
  const phone = await startPhone()
  const ctrl = new LoginCtrl(phone.services, await visit(phone.services, 'app.login', params))
  const login = (email: string, password = demonstrationPassword) => {
    Object.assign(ctrl.state.loginData, { email, password })
    return ctrl.login()
  }
  return { ...phone, ctrl, login }
}

/**
 * Looks the stored token up in the simulated backend instead of asking the app, so a match shows
 * that the session was saved on the phone and belongs to that account.
 */
async function whoIsIn({ backend, services }: Phone): Promise<string | undefined> {
  const token = await services.storage.getLocalToken()
  return accountOf(backend.site, token ?? '')?.username
}

const asked = ({ backend }: Phone, path: string) => backend.requestsTo(path).length

/**
 * The newest e-mail. The test must have caused one before, as the `!` takes its presence for
 * granted.
 */
const lastMail = ({ backend }: Phone) => backend.site.mailedCodes.sent.at(-1)!

// Faked timers would otherwise stay in place for the tests that follow, also when a test fails
// halfway.
afterEach(() => vi.useRealTimers())

describe('a password', () => {
  it('signs in once, however often it is tapped', async () => {
    const phone = await open()
    // Both calls start before either is awaited, so the second meets a sign-in that is still under
    // way. The count of 1 below shows that it sent no request of its own.
    await Promise.all([phone.login(maya), phone.ctrl.login()])
    expect(phone.services.navigation.current?.name).toBe('app.loading')
    expect([await whoIsIn(phone), asked(phone, '/mfa/secureLogin')]).toEqual([maya, 1])
  })

  it('signs in without a tap when the registration brings it along', async () => {
    // Nothing here calls `login`: creating the controller with both parameters is enough. There is
    // no promise to await, so the test polls for the session.
    const phone = await open({ email: maya, password: demonstrationPassword })
    await vi.waitFor(async () => expect(await whoIsIn(phone)).toBe(maya))
  })

  it('stays in its field when it is refused, and says why', async () => {
    const phone = await open()
    await phone.login(maya, 'Lunch <at> 1')
    expect(phone.ctrl.busy.now).toBe(false)
    // The angle brackets and spaces show that the typed password is kept exactly as it was.
    expect(phone.ctrl.state.loginData).toMatchObject({ email: maya, password: 'Lunch <at> 1' })
    expect(phone.shown).toEqual([
      {
        kind: 'alert',
        title: 'Login Unsuccessful',
        message: 'That email and password do not belong together',
      },
    ])
  })

  it('changes nothing when the answer comes after the person has left', async () => {
    const phone = await open()
    phone.backend.faults.set('/mfa/secureLogin', { kind: 'late', milliseconds: 2_000 })
    // Faked only after the phone has started and the screen is open, so that both run on real
    // timers. The sign-in below then depends on the faked clock.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    const signingIn = phone.login(maya)
    await phone.services.navigation.go('app.splash')
    await passTime(2_000)
    // Awaited last, since it can't finish before the clock has moved on by the two seconds of the
    // delay. Awaiting it earlier would block the test.
    await signingIn
    expect([await whoIsIn(phone), phone.services.navigation.current?.name]).toEqual([undefined, 'app.splash'])
  })

  it('waits five seconds after the fourth failure in a row and each one after it', async () => {
    const phone = await open()
    phone.backend.faults.set('/mfa/secureLogin', { kind: 'offline' })
    for (let time = 1; time <= 3; time += 1) await phone.login(maya)
    expect(phone.ctrl.isResting).toBe(false)
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    // Failures 4 and 5 each start a rest. After 4,999 ms it still lasts, and another tap sends
    // nothing, so the number of requests stays equal to `time`. One millisecond later the rest is
    // over.
    for (let time = 4; time <= 5; time += 1) {
      await phone.login(maya)
      await passTime(4_999)
      await phone.ctrl.login()
      expect([phone.ctrl.isResting, asked(phone, '/mfa/secureLogin')]).toEqual([true, time])
      await passTime(1)
      expect(phone.ctrl.isResting).toBe(false)
    }
    // A refusal that the backend does answer ends the row of failures, so the offline failure
    // after it brings no rest.
    phone.backend.faults.set('/mfa/secureLogin', { kind: 'refused', status: 200, body: { message: 'No' } })
    await phone.login(maya)
    phone.backend.faults.set('/mfa/secureLogin', { kind: 'offline' })
    await phone.login(maya)
    expect(phone.ctrl.isResting).toBe(false)
  })
})

describe('after too many attempts', () => {
  // Three wrong guesses use up the attempts, so the next sign-in is the one that meets the
  // captcha. The list of messages is emptied in place, because the phone goes on writing to this
  // same array.
  const tryTooOften = async () => {
    const phone = await open()
    for (const guess of ['one', 'two', 'three']) await phone.login(maya, guess)
    phone.shown.length = 0
    return phone
  }

  it('the captcha lets the same sign-in go out again without a tap', async () => {
    const phone = await tryTooOften()
    phone.captcha.answers.push({ response: phone.backend.site.signIn.issueResponse() })
    await phone.login(maya)
    // Three wrong guesses, the sign-in that was refused and its repetition after the captcha make
    // 5 requests.
    expect([await whoIsIn(phone), asked(phone, '/mfa/secureLogin')]).toEqual([maya, 5])
  })

  // `more` lists the messages expected after the one about too many attempts. In each case the
  // count stays at 4: three guesses and one refused sign-in, with no repetition, because the
  // captcha wasn't passed.
  it.each([
    ['is missing', 'unavailable', []],
    ['is closed', 'closed', []],
    ['is failed', { response: 'made up' }, ['Security challenge failed! Wait few seconds and try again....']],
  ] as const)('the person can try again when the captcha %s', async (_case, answer, more) => {
    const phone = await tryTooOften()
    phone.captcha.answers.push(answer)
    await phone.login(maya)
    const tooMany = 'Too many Attempts. Please wait a moment'
    expect(phone.shown.map(({ message }) => message.trim())).toEqual([tooMany, ...more])
    expect([phone.ctrl.busy.now, asked(phone, '/mfa/secureLogin')]).toEqual([false, 4])
  })

  it('a backend that refuses all the same is not asked without end', async () => {
    const phone = await open()
    const body = { message: 'Too many Attempts' }
    phone.backend.faults.set('/mfa/secureLogin', { kind: 'refused', status: 429, body })
    // More answers than one captcha needs, so a loop would show as a count above 2.
    // `signInWithPassword` repeats itself with `mayPassCaptcha` set to false, and the second
    // refusal is therefore final.
    for (let time = 1; time <= 3; time += 1)
      phone.captcha.answers.push({ response: phone.backend.site.signIn.issueResponse() })
    await phone.login(maya)
    expect(asked(phone, '/mfa/secureLogin')).toBe(2)
  })
})

describe('a second factor', () => {
  it('is the code of an authenticator app', async () => {
    const phone = await open()
    await phone.login(priya)
    expect(phone.ctrl.state).toMatchObject({ isMfaEnabled: true, loginViaOtp: false })
    phone.ctrl.state.loginData.oneTimePasscode = 'wrong'
    await phone.ctrl.verifyMfa()
    expect(phone.shown).toEqual([
      { kind: 'alert', title: 'Verification Failed', message: 'That code is not the right one' },
    ])
    // The same controller takes another code after a wrong one, without a new call of `login`.
    phone.ctrl.state.loginData.oneTimePasscode = phone.backend.site.signIn.authenticatorCode(priya)
    await phone.ctrl.verifyMfa()
    expect(await whoIsIn(phone)).toBe(priya)
  })

  it('comes by e-mail when the authenticator is lost', async () => {
    const phone = await open()
    await phone.login(priya)
    // The passcode is sent only once a captcha is passed, so the answer has to be waiting before
    // the call.
    phone.captcha.answers.push({ response: phone.backend.site.signIn.issueResponse() })
    await phone.ctrl.lostMfaDeviceFallback()
    expect(phone.shown.at(-1)).toMatchObject({ title: 'Success' })
    phone.ctrl.state.loginData.oneTimePasscode = lastMail(phone).code
    await phone.ctrl.verifyMfa()
    expect(await whoIsIn(phone)).toBe(priya)
  })

  it('is a passcode beside a link in the same e-mail', async () => {
    const phone = await open()
    await phone.login(sam)
    expect(phone.ctrl.state).toMatchObject({ isMfaEnabled: true, loginViaOtp: true })
    expect(phone.opened).toHaveLength(1)
    phone.ctrl.state.loginData.oneTimePasscode = lastMail(phone).code
    await phone.ctrl.verifyMfa()
    expect(await whoIsIn(phone)).toBe(sam)
  })

  it('isn’t asked for when only a link was sent', async () => {
    const phone = await open()
    // Both flags are set, and the link wins: no passcode is asked for, and a message names the
    // address instead. A 'refused' fault with status 200 serves to replace the body of the
    // backend's answer.
    const body = { magicLinkSent: true, mfaEnabled: true }
    phone.backend.faults.set('/mfa/secureLogin', { kind: 'refused', status: 200, body })
    await phone.login(maya)
    expect(phone.ctrl.state).toMatchObject({
      isMfaEnabled: false,
      magicLinkResponseMessage: `An email should be on its way to '${maya}'`,
    })
  })
})

it('leads back over the loading screen when a link opened the app here', async () => {
  const { ctrl, services } = await open()
  // With an empty history there is no earlier screen to return to, as when a link has opened the
  // app.
  services.navigation.clearHistory()
  ctrl.back()
  await vi.waitFor(() => expect(services.navigation.current?.name).toBe('app.loading'))
})

it('offers single sign-on as soon as a company’s domain is typed', async () => {
  const { ctrl, browser } = await open()
  // One letter short of the company's domain, so nothing is offered yet.
  ctrl.state.loginData.email = 'jo@fairlyn.exampl'
  expect(ctrl.signOn.company.value).toBe(null)
  ctrl.state.loginData.email = 'jo@fairlyn.example.org'
  expect(ctrl.signOn.company.value).toBe('@fairlyn.example')
  await ctrl.signOn.start()
  expect(browser.opened[0]).toContain('/identity/fairlyn/')
})

describe('without a password', () => {
  async function openEmail(isMagicView = false) {
    const phone = await startPhone()
    const screen = await visit(phone.services, 'app.email-login', { email: maya, isMagicView })
    return { ...phone, ctrl: new LoginWithEmailCtrl(phone.services, screen) }
  }

  it('a link from an e-mail signs in, once', async () => {
    const phone = await openEmail(true)
    await phone.ctrl.sendMagicLink()
    // These are the backend's own words. The app's text is used only when the reply has no
    // message.
    expect(phone.ctrl.sentMessage).toBe('A link is on its way to you')
    phone.ctrl.state.loginData.email = sam
    expect(phone.ctrl.sentMessage).toBe('')
    // Takes the token out of the e-mailed link and passes it on as a route parameter, so the login
    // screen opens as it would by the link.
    const magicLinkToken = new URL(lastMail(phone).link!).searchParams.get('magicLinkToken')
    const follow = async () =>
      new LoginCtrl(phone.services, await visit(phone.services, 'app.login', { email: maya, magicLinkToken }))
    await follow()
    await vi.waitFor(async () => expect(await whoIsIn(phone)).toBe(maya))
    // The same token again: this visit has to end with an alert, and the screen must not stay
    // busy.
    const { busy } = await follow()
    await vi.waitFor(() => expect(phone.shown.at(-1)?.title).toBe('Login Unsuccessful'))
    expect(busy.now).toBe(false)
  })

  it('a login code signs in, and a wrong one stays in its field', async () => {
    const phone = await openEmail()
    await phone.ctrl.sendLoginCode()
    expect(phone.ctrl.state.hasLoginCode).toBe(true)
    phone.ctrl.state.loginData.loginCode = 'wrong'
    await phone.ctrl.loginWithEmail()
    // The refusal leaves both values alone, so the person can correct the code without typing the
    // address again.
    expect(phone.ctrl.state.loginData).toEqual({ email: maya, loginCode: 'wrong' })
    phone.ctrl.state.loginData.loginCode = lastMail(phone).code
    await phone.ctrl.loginWithEmail()
    expect(await whoIsIn(phone)).toBe(maya)
  })

  it('a code that wasn’t sent isn’t asked for', async () => {
    const phone = await openEmail()
    // The refusal comes with status 200, so the status alone doesn't reveal it. `send` looks at
    // `success` and skips the callback that would open the code field.
    const body = { success: false, message: 'No' }
    phone.backend.faults.set('/passwordless/generateKey', { kind: 'refused', status: 200, body })
    await phone.ctrl.sendLoginCode()
    expect([phone.ctrl.state.hasLoginCode, phone.shown]).toMatchObject([false, [{ message: 'No' }]])
  })
})

describe('a forgotten password', () => {
  async function openForgotten() {
    const phone = await startPhone()
    const screen = await visit(phone.services, 'app.forgot-password', { email: maya })
    return { ...phone, ctrl: new ForgotPasswordCtrl(phone.services, screen) }
  }

  // When the captcha is unavailable no answer is queued, and the reset still goes out. Both cases
  // must end on the login screen, with the address carried over and the password empty.
  it.each(['unavailable', 'passed'])('is reset by e-mail: captcha %s', async (captcha) => {
    const phone = await openForgotten()
    if (captcha === 'passed')
      phone.captcha.answers.push({ response: phone.backend.site.signIn.issueResponse() })
    await phone.ctrl.activateRecaptcha()
    expect(phone.shown[0]?.title).toContain(maya)
    expect(phone.services.navigation.current).toMatchObject({
      name: 'app.login',
      params: { email: maya, password: '' },
    })
    expect(lastMail(phone).link).toContain('new-password')
    const sent = phone.http.sent.find(({ method, url }) => method === 'POST' && url.endsWith('/url/reset'))
    // Compares all the headers at once, so an additional one with a value would fail here.
    expect(sent?.headers).toEqual({ ignoreAuthModule: 'true' })
  })

  it.each([
    [
      'refused',
      { kind: 'refused', status: 200, body: { success: false, message: 'Not today' } },
      ['Not today'],
    ],
    ['unanswered', { kind: 'offline' }, ['Please check your network connection and try again. ']],
  ] as const)('can be asked for again when it is %s', async (_case, fault, messages) => {
    const phone = await openForgotten()
    // Called before the fault is set, so this request still gets its normal answer and the fault
    // meets what `activateRecaptcha` sends.
    await phone.services.config.getResetUrl()
    phone.backend.faults.set('/url/reset', fault)
    await phone.ctrl.activateRecaptcha()
    expect(phone.shown.map(({ message }) => message)).toEqual(messages)
    expect([phone.ctrl.busy.now, phone.services.navigation.current?.name]).toEqual([
      false,
      'app.forgot-password',
    ])
  })
})
