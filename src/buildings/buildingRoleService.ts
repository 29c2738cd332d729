import { computed, shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import { listOrNothing } from '../foundation/values/reader'
import { relabelled } from '../foundation/texts/relabel'
import { roleReader, type BuildingRole } from './building'

type Uses = Pick<Services, 'accountBackend' | 'texts'>

const NO_ROLE = -1

/** The customer's role in the building, which decides what prices the menus show. */
export class BuildingRoleService {
  private readonly state = shallowReactive({
    roles: [] as readonly BuildingRole[],
    currentRoleId: NO_ROLE,
    /** The role in the present building is known, even if it is none. */
    loaded: false,
  })
  /** Changes with the building, so that a late answer about the one before counts no more. */
  private stay = {}

  private readonly labelled = computed(() =>
    this.state.roles.map((role) => relabelled(role, this.use.texts.state.language, ['name'])),
  )

  constructor(private readonly use: Uses) {}

  async refreshBuildingRoleList(buildingId: number): Promise<readonly BuildingRole[]> {
    this.state.loaded = false
    const { stay } = this
    const path = '/building/listBuildingRoles'
    const roles = await this.use.accountBackend.post(path, { buildingId }, listOrNothing(roleReader))
    if (stay !== this.stay) return roles ?? []
    this.state.roles = roles ?? []
    if (!this.state.roles.length) this.know(NO_ROLE)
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

  /** The id once it is known, before that the role as the backend names it. Rejects while the customer has none. */
  async getBuildingRoleId(buildingId: number): Promise<number | Pick<BuildingRole, 'id'>> {
    if (this.state.loaded) return this.state.currentRoleId
    const { stay } = this
    const role = await this.use.accountBackend.post<Pick<BuildingRole, 'id'>>('/building/getBuildingRole', {
      buildingId,
    })
    if (!role?.id) throw new Error('The backend named no role')
    if (stay === this.stay) this.know(role.id)
    return role
  }

  async setBuildingRole(buildingId: number, buildingRoleId: number): Promise<unknown> {
    const { stay } = this
    const reply = await this.use.accountBackend.post('/building/setBuildingRole', {
      buildingId,
      buildingRoleId,
    })
    if (stay === this.stay) this.know(buildingRoleId)
    return reply
  }

  /** The customer is in another building now. */
  forgetRole(): void {
    this.stay = {}
    Object.assign(this.state, { currentRoleId: NO_ROLE, loaded: false })
  }

  reset(): void {
    this.forgetRole()
    this.state.roles = []
  }

  private know(currentRoleId: number): void {
    Object.assign(this.state, { currentRoleId, loaded: true })
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly buildingRoles: BuildingRoleService
  }
}
