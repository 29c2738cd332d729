/*
 * Serves a stand-alone captcha and checks its responses. The app's page loads the script, which
 * adds a hidden frame; execute shows it, and a click on its button posts a response to the page,
 * where the script hands it to the app's callback. The app sends that response to one of three
 * routes, and each asks `signIn` whether it is good before doing anything else.
 */
import { html } from 'hono/html'
import { body, type Family } from '../family'
import { page } from '../page'

/** Plays the captcha's provider: its library for the app's page, which shows a question in a frame. */
const library = (origin: string) => `
  const overlay = document.createElement('div')
  const frame = document.createElement('iframe')
  let answer = () => {}
  frame.src = '${origin}/partner/pages/captcha/bframe'
  frame.title = 'Security challenge'
  frame.style = 'width: 300px; height: 260px; border: 0; border-radius: 12px; background: white'
  overlay.style = 'position: fixed; inset: 0; z-index: 2000000000; display: grid; place-items: center; background: #0006'
  overlay.style.visibility = 'hidden'
  overlay.append(frame)
  document.body.append(overlay)
  const close = () => (overlay.style.visibility = 'hidden')
  overlay.addEventListener('click', close)
  addEventListener('message', ({ source, data }) => {
    if (source !== frame.contentWindow) return
    close()
    answer(data)
    // The frame begins anew, so that the next question gets another response.
    frame.contentWindow.location.reload()
  })
  window.grecaptcha = {
    ready: (run) => run(),
    render: (_place, options) => ((answer = options.callback), 0),
    execute() {
      overlay.style.visibility = 'visible'
      frame.focus()
    },
  }
`

const captcha: Family = (app, site) => {
  const { mailedCodes, signIn } = site

  app.get('/pages/captcha.js', (c) => {
    // `c.body` doesn't mark the text as a script by itself, so the type is set first.
    c.header('Content-Type', 'text/javascript')
    // The request's origin is written into the script, so the frame comes from the same host as
    // the script.
    return c.body(library(new URL(c.req.url).origin))
  })
  app.get('/pages/captcha/bframe', (c) => {
    // Every load of the frame issues a new response, which is why the script reloads the frame
    // after an answer.
    const response = signIn.issueResponse()
    // The button posts to `location.origin`, so the message arrives only if the app's page has the
    // same origin as this frame.
    return c.html(
      page(
        'Security challenge',
        html`<p>Are you a person?</p>
          <button autofocus onclick="parent.postMessage('${response}', location.origin)">
            Yes, I am a person
          </button>`,
      ),
    )
  })

  interface Asked {
    captchaResponse: string
    username: string
  }
  app.post('/customer/captchaVerify', async (c) => {
    const { captchaResponse } = await body<Asked>(c)
    return c.json({ success: signIn.acceptResponse(captchaResponse) })
  })
  app.post('/customer/captchaVerifyAndReset', async (c) => {
    const { captchaResponse, username = '' } = await body<Asked>(c)
    const success = signIn.acceptResponse(captchaResponse)
    // The name is forgiven only after a good response; a bad one leaves everything as it was.
    if (success) signIn.forgive(username)
    return c.json({ success })
  })
  app.post('/customer/captchaVerifyAndSendOtp', async (c) => {
    const { captchaResponse, username = '' } = await body<Asked>(c)
    const success = signIn.acceptResponse(captchaResponse)
    // The code is mailed only after a good response. `success` speaks of the captcha alone and
    // says nothing about the mail.
    if (success) mailedCodes.send(username)
    return c.json({ success })
  })
}

export default captcha
