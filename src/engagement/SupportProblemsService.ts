import { KeptAnswer } from '../foundation/http/KeptAnswer'
import type { Services } from '../foundation/services'
import { aText, each, listOf, recordOf } from '../foundation/values/reader'

interface SupportProblem {
  title: string
  description: string
}

const problemsReader = listOf(recordOf<SupportProblem>(each(aText, 'title', 'description')))

export class SupportProblemsService {
  /** What people often need help with. No screen shows it yet. */
  private readonly problems = new KeptAnswer(() =>
    this.use.accountBackend.get('/support/problems', problemsReader),
  )

  constructor(private readonly use: Services) {}

  list = () => this.problems.get()

  /** Takes over a colleague's request for help in a room. True: it is the customer's now. */
  async acceptRoomSupportTicket(roomSupportTicketId: number): Promise<boolean> {
    const reply = await this.use.accountBackend.post<unknown>('/support/acceptRoomSupportTicket', {
      roomSupportTicketId,
    })
    return Boolean(reply)
  }
}
