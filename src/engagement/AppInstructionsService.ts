import type { Services } from '../foundation/services'
import { aFlag, aText, listOf, recordOf } from '../foundation/values/reader'

export interface AppInstruction {
  message: string
  /** True: the instruction is for sites with scan and go. */
  alternateInstruction: boolean
}

const instructionReader = recordOf<AppInstruction>({
  message: aText,
  alternateInstruction: { ...aFlag, nothing: () => false },
})
const replyReader = recordOf<{ appInstructions: AppInstruction[] }>({
  appInstructions: listOf(instructionReader),
})

/** How things are done at the customer's site, by topic. Each is asked for once. */
export class AppInstructionsService {
  private readonly kept = new Map<string, AppInstruction[]>()

  constructor(private readonly use: Services) {
    use.events.on('buildingUpdate', () => this.kept.clear())
  }

  /** Rejects without a value when the customer is in no building, or the backend has nothing to say. */
  async getAppInstructions(categoryName: string): Promise<AppInstruction[]> {
    const { accountBackend, buildings } = this.use
    const known = this.kept.get(categoryName)
    if (known) return known
    const buildingId = buildings.getBuildingId()
    if (!buildingId) return Promise.reject()
    const reply = await accountBackend.post(
      '/appInstruction/category',
      { buildingId, categoryName },
      replyReader,
    )
    if (buildings.getBuildingId() === buildingId) this.kept.set(categoryName, reply.appInstructions)
    return reply.appInstructions
  }
}
