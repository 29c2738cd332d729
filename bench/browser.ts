import { spawn } from 'node:child_process'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Readable, Writable } from 'node:stream'

const slowdown = 4

interface Answer {
  id?: number
  result: Record<string, string> & { result?: { value: unknown } }
  error?: { message: string }
  exceptionDetails?: unknown
}

/**
 * Somebody's phone: a browser with a storage of its own. It keeps nothing that it has compiled, like a phone that loads
 * the app from its own package. It is steered through its own protocol. The library that drives the walks watches every
 * request, and for each the browser would read the whole script again to tell who sent it.
 */
export async function startBrowser() {
  const profile = await mkdtemp(join(tmpdir(), 'bench-'))
  const options = [
    '--headless',
    '--no-sandbox',
    '--disable-background-networking',
    '--v8-cache-options=none',
    `--user-data-dir=${profile}`,
  ]
  const browser = spawn(process.env.CHROMIUM!, ['--remote-debugging-pipe', ...options], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
  })
  const [commands, answers] = browser.stdio.slice(3) as [Writable, Readable]
  const waiting = new Map<number, (answer: Answer) => void>()
  let id = 0
  let rest = ''
  answers.setEncoding('utf8').on('data', (text: string) => {
    const messages = (rest + text).split('\0')
    rest = messages.pop()!
    for (const message of messages) {
      const answer = JSON.parse(message) as Answer
      if (answer.id) waiting.get(answer.id)?.(answer)
    }
  })

  async function send(method: string, params: object = {}, sessionId?: string): Promise<Answer['result']> {
    const message = { id: ++id, method, params, sessionId }
    const { error, result } = await new Promise<Answer>((resolve) => {
      waiting.set(message.id, resolve)
      commands.write(`${JSON.stringify(message)}\0`)
    })
    if (error) throw new Error(`${method}: ${error.message}`)
    return result
  }

  return {
    open: () => openPage(send),
    async close() {
      const closed = new Promise((resolve) => browser.once('exit', resolve))
      browser.kill()
      await closed
      await rm(profile, { recursive: true, force: true, maxRetries: 5 })
    },
  }
}

export type Phone = Awaited<ReturnType<typeof startBrowser>>
export type OpenPage = Awaited<ReturnType<Phone['open']>>

type Send = (method: string, params?: object, sessionId?: string) => Promise<Answer['result']>

async function openPage(ask: Send) {
  const { targetId } = await ask('Target.createTarget', { url: 'about:blank' })
  const { sessionId } = await ask('Target.attachToTarget', { targetId, flatten: true })
  const send = (method: string, params?: object) => ask(method, params, sessionId)
  await send('Emulation.setDeviceMetricsOverride', {
    width: 390,
    height: 844,
    deviceScaleFactor: 1,
    mobile: true,
  })
  await send('Emulation.setTouchEmulationEnabled', { enabled: true })
  await send('Page.enable')

  /** Runs a function in the page, which knows nothing but its argument. */
  async function evaluate<Given, Result>(
    run: (given: Given) => Result,
    given?: Given,
  ): Promise<Awaited<Result>> {
    const expression = `(${run.toString()})(${JSON.stringify(given)})`
    const answer = await send('Runtime.evaluate', { expression, awaitPromise: true, returnByValue: true })
    if ('exceptionDetails' in answer) throw new Error(JSON.stringify(answer.exceptionDetails))
    return answer.result!.value as Awaited<Result>
  }

  return {
    send,
    evaluate,
    slowDown: () => send('Emulation.setCPUThrottlingRate', { rate: slowdown }),
    /** Runs a function before anything of the page. */
    prepare: <Given>(run: (given: Given) => void, given: Given) =>
      send('Page.addScriptToEvaluateOnNewDocument', {
        source: `(${run.toString()})(${JSON.stringify(given)})`,
      }),
    goTo: (url: string) => send('Page.navigate', { url }),
    async tap(button: string) {
      const { x, y } = await evaluate((name) => {
        // The side menu is there before it opens.
        const named = (each: Element) =>
          (each.ariaLabel ?? each.textContent).trim().startsWith(name) && each.checkVisibility()
        const found = [...document.querySelectorAll('button, label')].find(named)!
        found.scrollIntoView({ block: 'nearest', inline: 'nearest' })
        const { left, top, width, height } = found.getBoundingClientRect()
        return { x: left + width / 2, y: top + height / 2 }
      }, button)
      await send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] })
      await send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    },
    close: () => ask('Target.closeTarget', { targetId }),
  }
}
