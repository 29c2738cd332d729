import { shallowReactive } from 'vue'
import { LONGEST_WAY, NoAnswer } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import { settledWithin } from '../foundation/settledWithin'
import { renew } from '../foundation/values/copy'
import { aWord, listOf, listOrNothing } from '../foundation/values/reader'
import { buildingReader, listedBuildingReader, type Building } from './building'
import { completeBuilding, withBuilding } from './buildingDefaults'

/** The building that a store's address leads to. */
export interface StoreCheckIn extends Partial<Building> {
  id: number
  storeId?: number
}

/** The sites that the customer has joined, and the one they are checked in to. */
export class BuildingService {
  private readonly state = shallowReactive({
    buildings: [] as readonly Building[],
    checkInCodes: null as readonly string[] | null,
    /** True when the customer wants to stay, though another building is nearer. */
    confirmedStay: false,
    /** True until the landing screen has greeted this check-in: it then offers to link a campus card. */
    isNewBuildingCheckIn: false,
  })

  private lastChange: Promise<unknown> = Promise.resolve()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.reset())
  }

  /** The id of the customer's building; null while they are in none. */
  getBuildingId(): number | null {
    return this.use.customer.load()?.building || null
  }

  /** The customer's building. The record is empty when they are in none, or in one that isn't loaded. */
  getCurrentBuilding(): Partial<Building> {
    return this.getBuildingFromId(this.getBuildingId())
  }

  getBuildingFromId(id: unknown): Partial<Building> {
    return this.state.buildings.find((building) => building.id === id) ?? {}
  }

  async list(): Promise<readonly Building[]> {
    return this.state.buildings.length ? this.state.buildings : this.refresh()
  }

  /** Asks the backend again; offline, the stored list answers. Without any answer, what is known stays. */
  async refresh(): Promise<readonly Building[]> {
    const plain = { plainCache: true }
    const reply = await this.use.accountBackend.cached(
      '/building/list',
      listOrNothing(listedBuildingReader),
      plain,
    )
    if (!reply) return Promise.reject(new NoAnswer())
    const buildings = reply.map((received) => this.complete(received))
    this.state.buildings = renew(this.state.buildings, buildings)
    this.use.events.emit('buildingUpdate', { building: this.getCurrentBuilding() })
    return this.state.buildings
  }

  getLocalBuildingByCode(code: unknown): boolean {
    return this.state.buildings.some(({ qrCode }) => qrCode !== undefined && String(qrCode) === String(code))
  }

  /** The texts of the codes that check people in. */
  async getCheckInCodes(): Promise<readonly string[]> {
    this.state.checkInCodes ??= await this.use.accountBackend.cached(
      '/building/getCheckInCodes',
      listOf(aWord),
    )
    return this.state.checkInCodes ?? []
  }

  /** The building in which the customer was last. */
  async getMostRecent(): Promise<Partial<Building>> {
    return this.keep(await this.use.accountBackend.get('/building/getLastBuilding', buildingReader))
  }

  async set(buildingId: number | string): Promise<Partial<Building>> {
    const reply = await this.change('/building/set', { buildingId })
    this.checkedIn(buildingId)
    return this.keep(buildingReader.read(reply))
  }

  setByStore(storeId: number | string): Promise<StoreCheckIn> {
    return this.checkInByStore('/building/set', { storeId })
  }

  /** Checks in by a store's name as links carry it. */
  setByStoreSlug(slug: string): Promise<StoreCheckIn> {
    return this.checkInByStore('/building/setByStoreSlug', { slug })
  }

  /** Leaves a building. The reply is the one that the customer is in afterwards, if any. */
  async unset(buildingId: number): Promise<Partial<Building>> {
    const left = await this.change('/building/unset', { buildingId })
    const reply = buildingReader.read(left)
    this.state.confirmedStay = false
    if (!reply?.id) {
      this.reset()
      return reply ?? {}
    }
    this.checkedIn(reply.id)
    return this.keep(reply)
  }

  confirmedStayInThisBuilding(): boolean {
    return this.state.confirmedStay
  }

  toggleStayInThisBuilding(): void {
    this.state.confirmedStay = !this.state.confirmedStay
  }

  getIsNewBuildingCheckIn(): boolean {
    return this.state.isNewBuildingCheckIn
  }

  setIsNewBuildingCheckIn(isNew: boolean): void {
    this.state.isNewBuildingCheckIn = isNew
  }

  reset(): void {
    Object.assign(this.state, { buildings: [], checkInCodes: null, confirmedStay: false })
    this.use.buildingRoles.reset()
  }

  private async checkInByStore(path: string, store: object): Promise<StoreCheckIn> {
    const reply = await this.change<StoreCheckIn>(path, store)
    if (!reply?.id) throw new Error('The backend named no building for the store')
    this.checkedIn(reply.id)
    return reply
  }

  /** Sends one check-in after the other: if two crossed, phone and backend could end up at different sites. */
  private async change<Reply>(path: string, wanted: object): Promise<Reply | null> {
    const before = this.lastChange
    const answer = settledWithin(LONGEST_WAY, before).then(() =>
      this.use.accountBackend.post<Reply>(path, wanted),
    )
    this.lastChange = answer
    return answer
  }

  private checkedIn(buildingId: number | string): void {
    Object.assign(this.state, { confirmedStay: false, isNewBuildingCheckIn: true })
    this.use.customer.setBuilding(Math.trunc(Number(buildingId)))
    this.use.buildingRoles.forgetRole()
  }

  private keep(received: Partial<Building> | null | undefined): Partial<Building> {
    if (!received || !Object.keys(received).length) return {}
    const building = this.complete(received)
    this.state.buildings = withBuilding(this.state.buildings, building)
    return building
  }

  private complete(received: Partial<Building>): Building {
    const { applicationId, features } = this.use.build.settings
    return completeBuilding(received, { applicationId, useLegacyHomePage: features.useLegacyHomePage })
  }
}
