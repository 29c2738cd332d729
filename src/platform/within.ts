/** The error when no answer came at all. */
export class NoAnswer extends Error {
  constructor() {
    super('Nobody answered')
  }
}

/** Resolves with the answer. Rejects when it takes longer. */
export async function within<Answer>(milliseconds: number, answer: Promise<Answer>): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const late = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(() => reject(new NoAnswer()), milliseconds)
  })
  return Promise.race([answer, late]).finally(() => clearTimeout(timer))
}
