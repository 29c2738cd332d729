import { neighbour } from '../../src/foundation/values/links'
import { body, signedIn, type Family } from '../family'
import { SURVEY_HOST } from '../site/engagement'

/** News, perks and help. */
const engagement: Family = (app, site) => {
  app.post('/announcements/list', async (c) => {
    const { buildingId = 0 } = await body<{ buildingId: number }>(c)
    const surveys = neighbour(c.req.header('origin') ?? SURVEY_HOST, 'survey')
    const told = JSON.stringify(site.announcements[buildingId] ?? [])
    const address = (host: string) => encodeURIComponent(host)
    return c.body(told.replaceAll(address(SURVEY_HOST), address(surveys)), 200, {
      'Content-Type': 'application/json',
    })
  })
  app.get('/announcements/updateAnnouncement', (c) => c.json(site.updateAnnouncements))
  app.post('/perks/list', (c) => c.json(site.perks))

  app.get('/faq/list', (c) => c.json(site.faq))
  // People without an account write to the support, too.
  app.post('/customer/hasRecentConversations', async (c) => {
    const { userId = '' } = await body<{ userId: string }>(c)
    return c.json(site.conversations.has(userId))
  })
  app.post('/appInstruction/category', async (c) => {
    const { categoryName = '' } = await body<{ categoryName: string }>(c)
    return c.json({ appInstructions: site.appInstructions[categoryName] ?? [] })
  })
  app.get('/support/problems', (c) => c.json(site.supportProblems))
  app.post('/support/acceptRoomSupportTicket', async (c) => {
    const { roomSupportTicketId = 0 } = await body<{ roomSupportTicketId: number }>(c)
    signedIn(c)
    return c.json(site.openRoomSupportTickets.delete(roomSupportTicketId))
  })
}

export default engagement
