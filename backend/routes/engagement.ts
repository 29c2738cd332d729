import { body, signedIn, type Family } from '../family'

/** News, perks, subscriptions and help. */
const engagement: Family = (app, site) => {
  app.post('/announcements/list', async (c) => {
    const { buildingId = 0 } = await body<{ buildingId: number }>(c)
    return c.json(site.announcements[buildingId] ?? [])
  })
  app.get('/announcements/updateAnnouncement', (c) => c.json(site.updateAnnouncements))
  app.post('/subscriptions/list', async (c) => {
    const { buildingId = 0 } = await body<{ buildingId: number }>(c)
    return c.json(site.subscriptions[buildingId] ?? [])
  })
  app.post('/perks/list', (c) => c.json(site.perks))

  app.get('/faq/list', (c) => c.json(site.faq))
  app.post('/support/acceptRoomSupportTicket', async (c) => {
    const { roomSupportTicketId = 0 } = await body<{ roomSupportTicketId: number }>(c)
    signedIn(c)
    return c.json(site.openRoomSupportTickets.delete(roomSupportTicketId))
  })
}

export default engagement
