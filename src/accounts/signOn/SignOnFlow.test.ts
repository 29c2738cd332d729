/*
 * Drives the sign-on flow against a simulated phone, backend and cloud store. `start` builds a
 * phone on the login screen with helpers that set backend replies, post the company's page and
 * read the action log. A successful attempt runs from `flow.start` through the opened page, or the
 * phone's own account, to `arrived`, which waits for a stored session. The failing attempts check
 * what the person is told, which stage is logged and that no page opens.
 */
import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { passTime, settled } from '../../../testing/clock'
import { startPhone } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { signOnKey } from '../../foundation/settings/demonstration/signOn'
import { resolveSso } from './providers'
import { SignOnFlow } from './SignOnFlow'

const company = (name: string) => ({ name: `@${name}.example`, apiKey: signOnKey(name) })

/**
 * Without a building the flow gets no first screen, so `shortcutTo` gives null and the attempt
 * goes to the backend.
 */
async function start(building?: number) {
  const phone = await startPhone()
  const screen = await visit(phone.services, 'app.login')
  // A null `acceptedTime` keeps `exchangeToken` from saving an age consent after the sign-in.
  const firstScreen = { building: () => building!, acceptedTime: () => null }
  const flow = new SignOnFlow(phone.services, screen.life, building === undefined ? undefined : firstScreen)
  // The fault kind stays `refused` even with status 200, so one helper serves both for errors and
  // for odd replies that count as successful.
  const answer = (path: string, body: object, status = 200) =>
    phone.backend.faults.set(path, { kind: 'refused', status, body })
  // `at` picks one of the opened pages by its order, which lets a test finish an older attempt.
  const signInOnPage = async (at = 0) => {
    const reply = await phone.backend.fetch(phone.browser.opened[at]!, {
      method: 'POST',
      body: new URLSearchParams({ username: 'maya@harbour.example' }),
    })
    expect(reply.status).toBe(200)
  }
  const logged = () => phone.backend.site.actions
  return { ...phone, flow, answer, signInOnPage, logged }
}

/**
 * The session comes through a listener some time after the page is posted, so both conditions are
 * tried again until they hold together.
 */
const arrived = ({ services }: Awaited<ReturnType<typeof start>>) =>
  vi.waitFor(async () => {
    expect(services.navigation.current?.name).toBe('app.loading')
    expect(await services.storage.localTokenExists()).toBe(true)
  })

describe('a sign-in on the company’s page', () => {
  it.each([
    ['OpenID Connect', company('fairlyn'), undefined],
    ['SAML', company('harrowell'), undefined],
    ['the Kestrel building', company('kestrel'), 5475],
    ['the Marlow key', company('marlow'), 1],
  ])('signs in from whatever screen is shown: %s', async (_kind, provider, building) => {
    const phone = await start(building)
    await phone.flow.start(provider)
    // The flow is busy only until the page is open; waiting for the session doesn't block the
    // button.
    expect(phone.flow.busy.now).toBe(false)
    // Leaving the login screen first shows that the listener outlasts it: `wanted` guards the
    // opening and the messages, not the hand-off.
    await phone.services.navigation.go('app.forgot-password')
    await phone.signInOnPage()
    await arrived(phone)
    expect(phone.browser.closed).toEqual(phone.browser.opened)
    expect(phone.services.session.state).toMatchObject({ isNewLogin: true, firstLogin: true })
    // A shortcut shows itself by what is absent: the backend was never asked for the sign-in
    // address.
    const shortcut = !phone.backend.requests.some(({ url }) => url.endsWith('/sso/getSsoInformation'))
    expect(shortcut).toBe(building !== undefined)
  })

  it('asks the backend for the Kestrel key in any other building', async () => {
    const phone = await start(1)
    await phone.flow.start(company('kestrel'))
    // One more request follows this question, so it stands second to last.
    expect(phone.backend.requests.at(-2)?.url).toContain('/sso/getSsoInformation')
  })

  it('opens once, however often it is asked for', async () => {
    const phone = await start()
    // The second call comes while the first still runs, so `busy.run` must not begin another
    // sign-on.
    await Promise.all([phone.flow.start(company('fairlyn')), phone.flow.start(company('fairlyn'))])
    expect(phone.browser.opened).toHaveLength(1)
  })

  it('counts only for the newest attempt', async () => {
    const phone = await start()
    await phone.flow.start(company('fairlyn'))
    await phone.flow.start(company('fairlyn'))
    // The second `start` called `stop`, which dropped the listener of page 0. `settled` gives a
    // wrong hand-off time to show before the screen is checked.
    await phone.signInOnPage(0)
    await settled()
    expect(phone.services.navigation.current?.name).toBe('app.login')
    await phone.signInOnPage(1)
    await arrived(phone)
  })

  it('ignores a hand-off without a token', async () => {
    const phone = await start()
    await phone.flow.start(company('harrowell'))
    // The id in the SAML address is also the name of the document under `ssoTokens` that the flow
    // watches, so the test can write there itself.
    const id = new URL(phone.browser.opened[0]!).searchParams.get('SAMLRequest')!
    await phone.cloud.set(`ssoTokens/${id}`, { authToken: null })
    await settled()
    expect(phone.services.navigation.current?.name).toBe('app.login')
    // The empty hand-off must not end the listening: the real token, written later to the same
    // document, still signs in.
    await phone.signInOnPage()
    await arrived(phone)
  })

  it('doesn’t open once the person has left', async () => {
    const phone = await start()
    // The late reply holds the flow between making the proof and opening the page, which is the
    // moment to leave the screen.
    phone.backend.faults.set('/sso/savePkceStateVerifier', { kind: 'late', milliseconds: 2_000 })
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    onTestFinished(() => void vi.useRealTimers())
    // Not awaited here: the reply comes only when `passTime` moves the faked clock, so awaiting
    // now would hang.
    const starting = phone.flow.start(company('fairlyn'))
    await phone.services.navigation.go('app.splash')
    await passTime(2_000)
    await starting
    // Neither a page nor a message appears, because `open` and `tellFailure` both ask `wanted`
    // first.
    expect([phone.browser.opened, phone.shown]).toEqual([[], []])
  })

  it('takes the place of the app where the company wants it', async () => {
    const phone = await start()
    phone.answer('/sso/getSsoInformation', {
      ssoType: 'oidc',
      oidcRequest: 'https://id.example/?a=1',
      inAppSso: true,
    })
    const listen = vi.spyOn(phone.cloud, 'watch')
    await phone.flow.start(company('fairlyn'))
    // The address already has a query, so the parameters are joined with "&". Nonce and state are
    // UUIDs of 36 characters; the challenge is a SHA-256 digest of 32 bytes, which makes 43
    // characters of base64 without padding.
    expect(phone.browser.opened[0]).toMatch(
      /^https:\/\/id\.example\/\?a=1&nonce=[\w-]{36}&code_challenge=[\w-]{43}&code_challenge_method=S256&state=[\w-]{36}$/,
    )
    // With `inAppSso` the address opens in `ownView` without passing through `open`, so no
    // listener is set up.
    expect(listen).not.toHaveBeenCalled()
  })
})

describe('what goes wrong is told, and the button works again', () => {
  // Each row fails at another point. `oidc` without a request is a set-up that trying again can't
  // mend, hence the support text. An empty reply gives an empty address, at which `open` throws. A
  // proof counts as lost when the reply lacks `success` and as unreachable when the call rejects;
  // both read the same to the person.
  it.each([
    ['an unknown domain', '/sso/none', {}, 200, 'Your company has no single sign-on here yet'],
    ['a refusal without words', '/sso/getSsoInformation', {}, 500, 'Please try again. '],
    ['a wrong set-up', '/sso/getSsoInformation', { ssoType: 'oidc' }, 200, 'Please contact Quorvo support. '],
    ['no address at all', '/sso/getSsoInformation', {}, 200, 'Please try again. '],
    ['a lost proof', '/sso/savePkceStateVerifier', { success: false }, 200, 'Please try again. '],
    ['a refused proof', '/sso/savePkceStateVerifier', { message: 'no' }, 500, 'Please try again. '],
  ])('%s', async (kind, path, body, status, message) => {
    const phone = await start()
    phone.answer(path, body, status)
    // An empty map resolves to null, so this row starts without a provider and shows the backend's
    // own words.
    await phone.flow.start(kind === 'an unknown domain' ? resolveSso({}, '@x') : company('fairlyn'))
    expect(phone.shown).toEqual([{ kind: 'alert', title: 'Login Unsuccessful', message }])
    expect([phone.flow.busy.now, phone.browser.opened]).toEqual([false, []])
  })

  it('a client’s own provider', async () => {
    // Building 5475 puts the Kestrel key on its shortcut, whose failures are told by a toast
    // instead of an alert.
    const phone = await start(5475)
    phone.answer('/sso/savePkceStateVerifier', {}, 500)
    await phone.flow.start(company('kestrel'))
    expect(phone.shown).toEqual([{ kind: 'toast', message: 'Login failed!' }])
    // The flow doesn't wait for `actions.record`, so the entry may come after `start` has
    // resolved.
    await vi.waitFor(() =>
      expect(phone.logged()).toContainEqual(
        expect.objectContaining({
          actionData: { error: 'Kestrel SSO login code verifier did not persist and errored out' },
        }),
      ),
    )
  })
})

describe('a company that lets only managed phones in', () => {
  const maya = { email: 'maya@harbour.example' }

  // Only a rejected silent sign-in leads to asking the person; a silent answer of null fails at
  // once, as the next table shows.
  it.each([
    ['by itself', { silent: maya, interactive: null }],
    ['after asking', { silent: new Error('not yet'), interactive: maya }],
  ])('signs in with the phone’s Microsoft account, %s', async (_how, accounts) => {
    const phone = await start()
    phone.phoneAccounts.microsoftAccounts = accounts
    await phone.flow.start(company('bramwick'))
    await arrived(phone)
    expect(phone.services.session.state.msalPluginLogin).toBe(true)
  })

  // The rows follow the order of the steps. In the last one the phone does give an account, but
  // the backend's reply isn't accepted, so the stage comes from `exchangeToken` and not from a
  // `MicrosoftFailure`.
  it.each([
    [new Error('broken'), 'initialisation'],
    [{ silent: null, interactive: maya }, 'silent sign-in without an account'],
    [{ silent: new Error(''), interactive: null }, 'interactive sign-in without an account'],
    [{ silent: new Error(''), interactive: new Error('cancelled') }, 'interactive sign-in error'],
    [{ silent: { email: 'x' }, interactive: null }, 'SsoService.signInWithMicrosoftOAuth Failure'],
  ])('%j fails at its step', async (accounts, stage) => {
    const phone = await start()
    phone.phoneAccounts.microsoftAccounts = accounts
    await phone.flow.start(company('bramwick'))
    expect(phone.shown).toMatchObject([{ message: 'Please try again. ' }])
    await vi.waitFor(() => expect(phone.logged().at(-1)).toMatchObject({ actionData: { stage } }))
  })

  it('logs a reply that it doesn’t understand, but never a session', async () => {
    const phone = await start()
    phone.phoneAccounts.microsoftAccounts = { silent: maya, interactive: null }
    // `exchangeToken` accepts only the text 'True', so the boolean makes this reply a refusal
    // although it carries a token. The logged data must then hold the rest without `authToken`.
    phone.answer('/sso/signInWithMicrosoftOAuthMobile', { success: true, authToken: 'session' }, 200)
    await phone.flow.start(company('bramwick'))
    await vi.waitFor(() => expect(phone.logged().at(-1)).toHaveProperty('actionData.data', { success: true }))
  })

  it('asks for the Edge browser without a Microsoft account on the phone', async () => {
    const phone = await start()
    // The first attempt is declined and opens nothing; the second is confirmed.
    phone.answers.push(false, true)
    await phone.flow.start(company('bramwick'))
    expect(phone.browser.opened).toEqual([])
    await phone.flow.start(company('bramwick'))
    expect(phone.browser.opened[0]).toMatch(/^microsoft-edge-https:\/\/.*\?SAMLRequest=[\w-]{36}$/)
    // The last 36 characters are the request id, which names the document to watch even though the
    // page opens outside the app.
    const id = phone.browser.opened[0]!.slice(-36)
    await phone.cloud.set(`ssoTokens/${id}`, { authToken: 'session-of-maya' })
    await arrived(phone)
  })
})
