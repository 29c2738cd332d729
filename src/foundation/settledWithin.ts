import { NoAnswer } from './http/reply'
import { pause } from '../platform/pause'

/** Resolves when the work has ended, well or not, and after so many milliseconds at the latest. */
export async function settledWithin(milliseconds: number, work: Promise<unknown>): Promise<void> {
  const ended = work.catch(() => {})
  await Promise.race([ended, pause(milliseconds)])
}

/** Resolves with the answer. Rejects when it takes longer. */
export async function answeredWithin<Answer>(milliseconds: number, answer: Promise<Answer>): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const late = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(() => reject(new NoAnswer()), milliseconds)
  })
  return Promise.race([answer, late]).finally(() => clearTimeout(timer))
}
