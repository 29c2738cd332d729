import type { Services } from '../foundation/services'

/** The support's messenger, which knows who writes. */
export class SupportChatService {
  constructor(private readonly use: Services) {}

  /** Whether the build has a messenger. Without one, there is only the support screen. */
  get available(): boolean {
    return this.use.platform.supportChat.available
  }

  /** Tells the messenger who will write now. */
  async initialize(): Promise<void> {
    const { buildings, edition, platform, texts } = this.use
    const { userId, id } = await this.identity()
    platform.supportChat.reset()
    platform.supportChat.identify(userId, {
      name: `Customer ${id}`,
      customer: id,
      partner: edition.state.intercomPartnerName,
      buildingId: buildings.getBuildingId() ?? undefined,
      language: texts.state.language || null,
    })
  }

  /** Opens a new message that begins with this text. */
  async write(message = ''): Promise<void> {
    await this.initialize()
    this.use.platform.supportChat.compose(message)
  }

  /** Opens the earlier messages, and what was answered. */
  async openConversations(): Promise<void> {
    await this.initialize()
    this.use.platform.supportChat.openConversations()
  }

  /** Whether the person has written lately. */
  async hasPreviousMessages(): Promise<boolean> {
    const { userId } = await this.identity()
    return !!(await this.use.accountBackend.post('/customer/hasRecentConversations', { userId }))
  }

  /** Without an account, people are known by their phone. */
  private async identity(): Promise<{ userId: string; id: string }> {
    const { buildings, customer, edition, platform } = this.use
    const partner = edition.state.intercomPartnerName
    const customerId = customer.load()?.id
    if (customerId) {
      const building = buildings.getBuildingId()
      return {
        userId: `${partner}${customerId}${building ? `Building${building}` : ''}`,
        id: String(customerId),
      }
    }
    const id = (await platform.device.info())?.uuid ?? ''
    return { userId: `${partner}_${id}`, id }
  }
}
