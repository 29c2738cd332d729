import type { Services } from '../services'

/**
 * The code of a window that a screen can do without at first. When it can't be had, people are told, and the answer is
 * null: the next tap tries again.
 */
export async function fetchWindow<Code>(
  { notices }: Pick<Services, 'notices'>,
  load: () => Promise<Code>,
): Promise<Code | null> {
  try {
    return await load()
  } catch {
    void notices.tellProblem('NO_NETWORK_CONNECTIVITY', 'PLEASE_CHECK_YOUR_NETWORK_CONNECTION_AND_TRY_AGAIN')
    return null
  }
}
