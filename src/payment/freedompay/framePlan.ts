import type { HpcIframeConfiguration } from './frameConfigurations'

/** Facts about a frame that the backend needs to use its keys. */
export interface OpenedFrame {
  configuration: HpcIframeConfiguration
  sessionKey: string
}

/**
 * The result of a frame's keys. `ask`: the bank has a question first. With a refusal, the frame closes, unless it
 * `stays` for another try.
 */
export type FrameEnd<Result> = { done: Result } | 'ask' | { refusal: string; title?: string; stays?: boolean }

/** The purpose of a frame, and what becomes of its keys. */
export interface FramePlan<Result> {
  title: string
  /** Line that says what the frame is for. */
  words?: string
  /** Line that shows while the keys are with the backend. */
  waiting: string
  /** Outlet whose legal pages the frame links to. Missing: the site's first one. */
  storeId?: number
  path: 'loadIFrameContent' | 'loadIFrameContentFor3DSCheckout'
  /** Makes the configuration afresh for every frame. */
  configure: () => Promise<HpcIframeConfiguration>
  /** Words for a failure without a reason. */
  failure: string
  /** Words when there is no frame; missing: those of `failure`. */
  unavailable?: string
  /** Number of keys that are needed. */
  keys: 1 | 2
  /** Sends the keys. A rejection closes the frame, and reaches whoever has opened it. */
  send(keys: readonly string[], opened: OpenedFrame): Promise<FrameEnd<Result>>
  /** True: after ten minutes, people are asked whether they still want to pay. */
  asksAgain?: boolean
  /** Opens a link of the frame. The makers of gift cards have terms of their own. */
  openLink?(id: string): void
}
