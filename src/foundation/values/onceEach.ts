/** Gives the answers of `ask`, but asks each question once: for lists that repeat themselves. */
export function onceEach<Question, Answer>(
  ask: (question: Question) => Answer,
): (question: Question) => Answer {
  const known = new Map<Question, Answer>()
  return (question) => {
    const before = known.get(question)
    if (before !== undefined || known.has(question)) return before as Answer
    const answer = ask(question)
    known.set(question, answer)
    return answer
  }
}
