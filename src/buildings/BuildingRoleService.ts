import { computed, shallowReactive } from 'vue'
import { AccountChanged } from '../foundation/http/AccountChanged'
import { NoAnswer } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import { listOrNothing } from '../foundation/values/reader'
import { relabelled } from '../foundation/texts/relabel'
import { roleReader, type BuildingRole } from './building'

const NO_ROLE = -1
const KEY = 'buildingRole'

interface Kept {
  buildingId: number
  roleId: number
}

/** The customer's role in the building, which decides what prices the menus show. */
export class BuildingRoleService {
  private readonly state = shallowReactive({
    roles: [] as readonly BuildingRole[],
    currentRoleId: NO_ROLE,
    /** True once the role in the present building is known, even if it is none. */
    loaded: false,
  })
  /** A new object for each stay in a building, by which late answers about an earlier one are recognised. */
  private stay = {}
  private settling: Promise<boolean> | null = null

  private readonly labelled = computed(() =>
    this.state.roles.map((role) => relabelled(role, this.use.texts.state.language, ['name'])),
  )

  constructor(private readonly use: Services) {}

  /** Begins with the role that was stored last. Its prices show until the backend has answered. */
  async restore(buildingId: number | null): Promise<void> {
    const { stay } = this
    const kept = await this.use.storage.getCustomData<Kept>(KEY).catch(() => null)
    if (kept?.buildingId === buildingId && stay === this.stay && !this.state.loaded)
      this.state.currentRoleId = kept.roleId
  }

  /** Finds out the customer's role. True: the building has roles, and the backend says that they have none yet. */
  lacksRole(buildingId: number): Promise<boolean> {
    if (this.state.loaded) return Promise.resolve(false)
    this.settling ??= this.settle(buildingId).finally(() => (this.settling = null))
    return this.settling
  }

  async refreshBuildingRoleList(buildingId: number): Promise<readonly BuildingRole[]> {
    this.state.loaded = false
    const { stay } = this
    const path = '/building/listBuildingRoles'
    const roles = await this.use.accountBackend.post(path, { buildingId }, listOrNothing(roleReader))
    if (stay !== this.stay) return roles
    this.state.roles = roles
    if (!this.state.roles.length) this.know(buildingId, NO_ROLE)
    return this.labelled.value
  }

  getBuildingRoleList(): readonly BuildingRole[] {
    return this.labelled.value
  }

  getCurrentBuildingRoleId(): number {
    return this.state.currentRoleId
  }

  isBuildingRolesLoaded(): boolean {
    return this.state.loaded
  }

  /** The role's id if it is known, else the backend's record of the role. Rejects if the customer has none. */
  async getBuildingRoleId(buildingId: number): Promise<number | Pick<BuildingRole, 'id'>> {
    if (this.state.loaded) return this.state.currentRoleId
    const { stay } = this
    const role = await this.use.accountBackend.post<Pick<BuildingRole, 'id'>>('/building/getBuildingRole', {
      buildingId,
    })
    if (!role?.id) throw new Error('The backend named no role')
    if (stay === this.stay) this.know(buildingId, role.id)
    return role
  }

  async setBuildingRole(buildingId: number, buildingRoleId: number): Promise<unknown> {
    const { stay } = this
    const reply = await this.use.accountBackend.post('/building/setBuildingRole', {
      buildingId,
      buildingRoleId,
    })
    if (stay === this.stay) this.know(buildingId, buildingRoleId)
    return reply
  }

  /** Forgets the role when the customer enters another building. */
  forgetRole(): void {
    this.stay = {}
    this.settling = null
    Object.assign(this.state, { currentRoleId: NO_ROLE, loaded: false })
  }

  reset(): void {
    this.forgetRole()
    this.state.roles = []
  }

  private async settle(buildingId: number): Promise<boolean> {
    await this.refreshBuildingRoleList(buildingId)
    try {
      await this.getBuildingRoleId(buildingId)
      return false
    } catch (refusal) {
      // Without an answer, nobody knows whether the customer has a role.
      if (refusal instanceof NoAnswer || refusal instanceof AccountChanged) throw refusal
      return true
    }
  }

  private know(buildingId: number, roleId: number): void {
    Object.assign(this.state, { currentRoleId: roleId, loaded: true })
    void this.use.storage.setCustomData(KEY, { buildingId, roleId })
  }
}
