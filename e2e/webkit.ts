import { spawn, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { setTimeout as pause } from 'node:timers/promises'
import { onTestFinished, vi } from 'vitest'

const isSeen = 'return document.body.innerText.includes(arguments[0])'

/** Finds a button or a field by its name, once the app takes taps there. */
const tappable = `
  if (document.querySelector('[data-taps=off]')) return null
  return [...document.querySelectorAll('button, input')].find(
    (control) =>
      control.checkVisibility() &&
      control.ariaDisabled !== 'true' &&
      [control.ariaLabel, control.innerText.trim()].includes(arguments[0]),
  )`

/** The next walk gets the same screen and port, so these have to be free by then. */
async function end(program: ChildProcess): Promise<void> {
  const ended = once(program, 'exit')
  if (program.kill()) await ended
}

/**
 * A page in the engine of iPhones, on a screen that nobody sees. It ends with the walk. Its driver takes the commands of
 * https://www.w3.org/TR/webdriver2/#endpoints.
 */
export async function openWebKit() {
  const screen = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1024x1024x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  onTestFinished(() => end(screen))
  const [written] = await once(screen.stdio[3]!, 'data')
  const display = Number(written)
  // No two screens have the same number, so no two drivers have the same port.
  const port = 4500 + display
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    env: { ...process.env, DISPLAY: `:${display}` },
    stdio: 'ignore',
  })
  onTestFinished(() => end(driver))

  async function command<Value>(path: string, body: object): Promise<Value> {
    const url = `http://127.0.0.1:${port}/session${path}`
    const reply = await fetch(url, { method: 'POST', body: JSON.stringify(body) })
    const { value } = (await reply.json()) as { value: Value }
    if (!reply.ok) throw new Error(`${path}: ${JSON.stringify(value)}`)
    return value
  }
  const { sessionId } = await vi.waitFor(() => command<{ sessionId: string }>('', { capabilities: {} }))
  const inPage = <Value>(path: string, body: object) => command<Value>(`/${sessionId}/${path}`, body)
  await inPage('window/rect', { x: 0, y: 0, width: 390, height: 900 })

  /** Waits until a script of the page finds what has this name. */
  const find = (script: string, name: string) =>
    vi.waitFor(async () => {
      const found = await inPage<object | boolean | null>('execute/sync', { script, args: [name] })
      if (!found) throw new Error(`There is no ${name} yet`)
      return found
    })

  return {
    open: (url: string) => inPage('url', { url }),
    see: (words: string) => find(isSeen, words),
    async tap(name: string) {
      await find(tappable, name)
      // People need a moment, too, and the app takes a sooner tap for a stray one.
      await pause(700)
      // The app may draw it anew at any moment, and what was found can't be tapped any more.
      await vi.waitFor(async () => {
        const [id] = Object.values(await find(tappable, name))
        await inPage(`element/${id}/click`, {})
      })
    },
    press(value: string) {
      const actions = [
        { type: 'keyDown', value },
        { type: 'keyUp', value },
      ]
      return inPage('actions', { actions: [{ type: 'key', id: 'keyboard', actions }] })
    },
  }
}
