import type { HttpReply } from '../../platform/platform'
import { pause } from '../../platform/pause'
import { NoAnswer } from '../../platform/within'

export { NoAnswer }

/** The value that a reply carries: its JSON, else its text, else an empty record. */
export function parseReply({ text }: HttpReply): unknown {
  if (!text) return {}
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

export function succeeded({ status }: HttpReply): boolean {
  return status >= 200 && status < 300
}

/** What somebody hears whose question failed: the parsed reply, or that there was none. */
export const refusalIn = (reply: HttpReply): unknown => (reply.status ? parseReply(reply) : new NoAnswer())

/** The backend's own words for the person in a reply or a refusal, if it sent any. */
export function messageOf(reply: unknown): string | null {
  // An error of the app itself has words for developers.
  const isReply = typeof reply === 'object' && reply && !(reply instanceof Error)
  const message = isReply && 'message' in reply ? reply.message : null
  return typeof message === 'string' && message ? message : null
}

/** The backend's own words, also where they come without a record around them. A page, or half a record, has none. */
export const wordsIn = (refusal: unknown): string | null =>
  typeof refusal === 'string' && !/[<{]/.test(refusal) ? refusal : messageOf(refusal)

/** What an answer says of its success, which goes by two names. */
const successIn = (reply: unknown): unknown[] => {
  const { success, successful } = Object(reply) as Record<string, unknown>
  return [success, successful]
}

/** Whether somebody has said no. Whatever is neither that nor a yes may have cost money. */
export const isRefusal = (reply: unknown): boolean =>
  !successIn(reply).includes(true) && (messageOf(reply) !== null || saysNo(reply))

/** Whether a good answer says no all the same. Words alone may tell of what was done. */
export const saysNo = (reply: unknown): boolean => successIn(reply).includes(false)

/** Rejects with a refusal, also with one that comes as a good answer. */
export async function unlessRefused<Reply>(answer: Promise<Reply>): Promise<Reply> {
  const reply = await answer
  return saysNo(reply) ? Promise.reject(reply) : reply
}

/**
 * Whether a reply tells anything. Networks of companies and hotels answer with a page of their own until somebody has
 * agreed to their rules, and a line that breaks may leave half a record.
 */
export const isAnswer = (reply: unknown): boolean => typeof reply !== 'string' || !/^\s*[<{[]/.test(reply)

/** What was sent may still arrive when its answer is lost. Only then is it worth asking what has become of it. */
export const untilArrived = () => pause(2_000)

/** Networks break while a bank still thinks. What isn't there after so long never arrived. */
export const LONGEST_WAY = 20_000

/** Whether nobody can tell what has become of what was sent. */
export const isUnanswered = (refusal: unknown): boolean =>
  refusal instanceof NoAnswer || refusal === false || !isAnswer(refusal)
