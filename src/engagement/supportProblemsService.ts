import type { Services } from '../foundation/services'

type Uses = Pick<Services, 'accountBackend'>

export class SupportProblemsService {
  constructor(private readonly use: Uses) {}

  /** A colleague asks for help in a room. Resolves with true when the ticket is the customer's now. */
  async acceptRoomSupportTicket(roomSupportTicketId: number): Promise<boolean> {
    const reply = await this.use.accountBackend.post<unknown>('/support/acceptRoomSupportTicket', {
      roomSupportTicketId,
    })
    return Boolean(reply)
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly supportProblems: SupportProblemsService
  }
}
