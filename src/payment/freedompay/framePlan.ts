import type { HpcIframeConfiguration } from './frameConfigurations'

/** What the backend needs to know of a frame, to make something of its keys. */
export interface OpenedFrame {
  configuration: HpcIframeConfiguration
  sessionKey: string
}

/**
 * What the keys have brought. `ask`: the bank has a question first. With a refusal, the frame closes, unless it `stays`
 * for another try.
 */
export type FrameEnd<Result> = { done: Result } | 'ask' | { refusal: string; title?: string; stays?: boolean }

/** What somebody does in a frame. */
export interface FramePlan<Result> {
  title: string
  /** What it is about. */
  words?: string
  /** Said while its keys are with the backend. */
  waiting: string
  /** In place of the account's: the host of the frame and its texts. */
  storeId: number | null
  path: 'loadIFrameContent' | 'loadIFrameContentFor3DSCheckout'
  /** Made afresh for every frame. */
  configure: () => Promise<HpcIframeConfiguration>
  /** Said when it doesn't say why something failed. */
  failure: string
  /** Said when there is no frame, in place of `failure`. */
  unavailable?: string
  /** So many keys are needed. */
  keys: 1 | 2
  /** Sends them. A rejection closes the frame, and reaches whoever has opened it. */
  send(keys: readonly string[], opened: OpenedFrame): Promise<FrameEnd<Result>>
  /** After ten minutes, people are asked whether they still want to pay. */
  asksAgain?: boolean
  /** The makers of gift cards have terms of their own. */
  openLink?(id: string): void
}
