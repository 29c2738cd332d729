/*
 * Plays the native half of an Android phone, so that the app runs in a browser page as in its web
 * view. The bridge script in the page posts calls as JSON to `hear`, which logs them, runs the
 * matching entry of `plugins` and answers through `Capacitor.fromNative`. Events go the other way:
 * `tell` sends them to the listeners' callbacks, or keeps them until a listener comes. Listeners
 * last for one page load, while calls, stored values and waiting events outlive it.
 */
import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { readByPhone } from '../testing/phoneReading'

/** A call of the app, as the phone hears it. */
interface Call {
  pluginId: string
  methodName: string
  /**
   * The bridge finds the caller by this id, so an answer has to carry it back unchanged.
   */
  callbackId: string
  options: Record<string, unknown>
}

export interface PlayedPhone {
  /** Such as `Preferences.set`, in order. */
  calls: string[]
  /** What the phone's disk holds. */
  stored: Map<string, string>
  /** Sends an event of a plugin. Without a listener, it waits for the first one. */
  tell(plugin: string, event: string, data?: object): Promise<void>
  /** The button below an Android phone's screen. */
  pressBack(): Promise<void>
}

/**
 * `join` takes `package.json/..` as the package's own folder, so the path to the script starts
 * there.
 */
const script = join(
  createRequire(import.meta.url).resolve('@capacitor/android/package.json'),
  '../capacitor/src/main/assets/native-bridge.js',
)

/**
 * Plays the native side of an Android phone for a page: the script that Android puts into the app's web view is the real
 * one, and what it posts is answered here. Requests go to `ask`.
 */
export async function playPhone(page: Page, ask: typeof fetch): Promise<PlayedPhone> {
  const calls: string[] = []
  const stored = new Map<string, string>()
  /** The callbacks of listeners, by plugin and event. */
  let listeners = new Map<string, string[]>()
  // Events that came before a listener, by plugin and event. A second event under the same key
  // replaces the first, so one is kept for each.
  const waiting = new Map<string, object>()

  // The keys also become the plugin headers below, so a method has to stand here before the app
  // can find it. `never` lets handlers with different options share one type.
  const plugins: Record<string, Record<string, (options: never) => unknown>> = {
    App: { minimizeApp: () => {} },
    CapacitorHttp: {
      request: async ({ data, headers, method, url }: { url: string; data?: string } & RequestInit) =>
        readByPhone('android', await ask(url, { method, headers, body: data })),
    },
    Device: {
      getId: () => ({ identifier: 'played' }),
      getInfo: () => ({ model: 'Pixel 9', operatingSystem: 'android', osVersion: '16' }),
      getLanguageTag: () => ({ value: 'fr-FR' }),
    },
    InAppBrowser: { openInSystemBrowser: () => {}, close: () => {} },
    Network: { getStatus: () => ({ connected: true }) },
    OneSignalCapacitor: {
      initialize: () => {},
      setLocationShared: () => {},
      requestPermission: () => ({ permission: true }),
      getPushSubscriptionId: () => ({ id: 'played-phone' }),
      addTags: () => {},
      preventDefault: () => {},
      proceedWithWillDisplay: () => {},
    },
    Preferences: {
      // A missing key gives null, because JSON would drop an undefined value from the answer.
      get: ({ key }: { key: string }) => ({ value: stored.get(key) ?? null }),
      // `void` keeps the Map that `set` returns out of the answer.
      set: ({ key, value }: { key: string; value: string }) => void stored.set(key, value),
    },
    SystemBars: { show: () => {}, hide: () => {} },
  }

  // Call and result are written into the script as JSON, so whatever a plugin returns has to
  // survive that.
  const answer = (call: Partial<Call>, result: object) =>
    page.evaluate(`Capacitor.fromNative(${JSON.stringify({ ...call, ...result })})`)

  async function hear(text: string): Promise<void> {
    const call = JSON.parse(text) as Call
    const { callbackId, methodName, options, pluginId } = call
    calls.push(`${pluginId}.${methodName}`)
    // Adding a listener gets no answer of its own: its callback id is kept and used for each later
    // event. An event that has waited is removed before it is told, so it arrives once.
    if (methodName === 'addListener') {
      const event = `${pluginId}.${String(options.eventName)}`
      listeners.set(event, [...(listeners.get(event) ?? []), callbackId])
      const data = waiting.get(event)
      waiting.delete(event)
      if (data) await tell(pluginId, String(options.eventName), data)
    } else if (methodName !== 'removeListener')
      try {
        // An unknown plugin or method throws inside this `try` too, so the app gets a failed call
        // instead of waiting without end.
        await answer(call, { success: true, data: await plugins[pluginId]![methodName]!(options as never) })
      } catch (error) {
        await answer(call, { success: false, error: { message: String(error) } })
      }
  }

  async function tell(pluginId: string, event: string, data: object = {}): Promise<void> {
    const callbacks = listeners.get(`${pluginId}.${event}`)
    if (!callbacks) waiting.set(`${pluginId}.${event}`, data)
    // These look like further answers to the first `addListener` call, and `save` marks the
    // callback as one that is still needed.
    for (const callbackId of callbacks ?? [])
      await answer({ pluginId, methodName: 'addListener', callbackId }, { success: true, data, save: true })
  }

  // From these headers Capacitor learns which plugins and methods the phone has. Apart from the
  // two for listeners, each method is announced as returning a promise.
  const headers = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [
      { name: 'addListener' },
      { name: 'removeListener' },
      ...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
    ],
  }))
  await page.exposeFunction('postToPhone', hear)
  // Callback ids belong to the page that made them, so each load begins with an empty map. That is
  // why `listeners` is replaced and not a constant.
  await page.exposeFunction('startPhone', () => void (listeners = new Map()))
  // The order counts: the bridge script recognises Android by `androidBridge`, so that has to
  // exist first, and the headers are set on the `Capacitor` object once the script has run.
  await page.addInitScript(`
    void startPhone()
    window.androidBridge = { postMessage: (text) => void postToPhone(text) }
    window.Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {} }
    ${await readFile(script, 'utf8')}
    Capacitor.PluginHeaders = ${JSON.stringify(headers)}
    for (const { name } of Capacitor.PluginHeaders)
      Capacitor.Plugins[name] = { addListener: (event, tell) => Capacitor.addListener(name, event, tell) }
  `)

  return {
    calls,
    stored,
    tell,
    // Sends the press both ways an app may hear it: as the App plugin's event and as a
    // `backbutton` event on the document. If nothing listens to the plugin yet, that event waits
    // and reaches the first listener.
    async pressBack() {
      await tell('App', 'backButton', { canGoBack: true })
      await page.evaluate("Capacitor.triggerEvent('backbutton', 'document')")
    },
  }
}
