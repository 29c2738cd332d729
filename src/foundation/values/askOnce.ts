/** Asks for each key once, however many want to know. After a failure, the next one asks again. */
export function askOnce<Key, Answer>(
  asked: Map<Key, Promise<Answer>>,
  key: Key,
  ask: () => Promise<Answer>,
): Promise<Answer> {
  const before = asked.get(key)
  if (before) return before
  const answer = ask()
  asked.set(key, answer)
  answer.catch(() => asked.get(key) === answer && asked.delete(key))
  return answer
}
