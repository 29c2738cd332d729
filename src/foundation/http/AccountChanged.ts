/** The answer came for somebody who has left meanwhile. Nobody needs to hear of it. */
export class AccountChanged extends Error {
  constructor() {
    super('The account changed before the answer came')
  }
}

/**
 * The answer, or its refusal after `react`: there a service forgets what no longer holds. When the account has changed,
 * what it knows is already the next customer's, and stays.
 */
export async function ifRefused<Answer>(
  answer: Promise<Answer>,
  react: (refusal: unknown) => void,
): Promise<Answer> {
  try {
    return await answer
  } catch (refusal) {
    if (!(refusal instanceof AccountChanged)) react(refusal)
    throw refusal
  }
}
