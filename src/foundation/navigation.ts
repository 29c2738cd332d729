import { shallowReactive } from 'vue'
import type { Router, RouterHistory } from 'vue-router'
import { pathNames, routes, type GoArgs, type HowToGo, type RouteName, type RouteParams } from './routes'

/** One entry of the history: a screen as it was asked for. */
export interface Visit<N extends RouteName = RouteName> {
  readonly id: number
  readonly name: N
  readonly params: Readonly<Record<string, unknown>>
}

/**
 * Sends people to screens by name. Parameters travel in memory, so this keeps a history of its own
 * beside the browser's; a screen that is reached by its address alone gets the defaults.
 */
export class Navigation {
  readonly state = shallowReactive({ current: null as Visit | null })
  private visits: Visit[] = []
  private index = -1
  private coming: { visit: Visit; replace: boolean } | null = null
  private popped = 0
  private lastId = 0
  private readonly listeners = new Set<(to: Visit, from: Visit | null) => void>()

  constructor(
    private readonly router: Router,
    history: RouterHistory,
  ) {
    // A step back overtakes whatever is coming, also another step back: then both count.
    history.listen((_to, _from, { delta }) => {
      this.coming = null
      this.popped += delta
    })
    // The browser then returns to where it was.
    router.onError(() => (this.popped = 0))
    router.afterEach((to, _from, failure) => {
      // A navigation that a newer one overtook fails here, while the newer one is still coming.
      if (!failure) this.complete(this.visit(to.name as RouteName, to.params))
    })
  }

  get current(): Visit | null {
    return this.state.current
  }

  /** Somebody is on the way to another screen, whose code may still be fetched. */
  get isLeaving(): boolean {
    return !!this.coming
  }

  /** The screens that led here, the present one last. */
  get trail(): readonly Visit[] {
    return this.visits.slice(0, this.index + 1)
  }

  get previous(): Visit | null {
    return this.visits[this.index - 1] ?? null
  }

  /** Resolves when the screen shows. A second tap on the way to the same screen changes nothing. */
  go<N extends RouteName>(name: N, ...[params, how]: GoArgs<N>): Promise<void> {
    return this.follow(name, params, how)
  }

  /** For a screen whose name is known only while the app runs: its parameters have been checked elsewhere. */
  async follow(name: RouteName, params: object = {}, how?: HowToGo): Promise<void> {
    const visit = this.visit(name, params)
    const last = this.coming?.visit ?? this.current
    if (!how?.reload && last && sameVisit(last, visit)) return
    await this.enter(visit, how)
  }

  /** Goes back over several screens at once; at the first one it stays. */
  back(steps = 1): void {
    const possible = Math.min(steps, this.index)
    if (possible > 0) this.router.go(-possible)
  }

  /** Where the app was opened on this screen, nothing came before: then the landing screen follows. */
  backOrHome(steps = 1): void {
    if (this.previous) this.back(steps)
    else void this.go('app.before-home', {}, { replace: true })
  }

  /** The present screen becomes the first one: nothing leads back from it. */
  clearHistory(): void {
    this.visits = this.visits.slice(this.index, this.index + 1)
    this.index = this.visits.length - 1
  }

  /** Tells every completed change of screen. */
  onChange(tell: (to: Visit, from: Visit | null) => void): () => void {
    this.listeners.add(tell)
    return () => this.listeners.delete(tell)
  }

  private async enter(visit: Visit, how: HowToGo = {}): Promise<void> {
    this.coming = { visit, replace: how.replace ?? false }
    const path: Record<string, string> = {}
    for (const name of pathNames(visit.name)) path[name] = String(visit.params[name])
    try {
      await this.router.push({ name: visit.name, params: path, replace: how.replace ?? false, force: true })
    } catch (error) {
      if (this.coming?.visit === visit) this.coming = null
      throw error
    }
  }

  private visit(name: RouteName, given: object): Visit {
    const params: Record<string, unknown> = structuredClone(routes[name].defaults)
    for (const [key, value] of Object.entries(given)) if (value !== undefined) params[key] = value
    for (const key of pathNames(name)) params[key] = String(params[key])
    return { id: ++this.lastId, name, params }
  }

  /** `shown` is what the address tells of the new screen. */
  private complete(shown: Visit): void {
    const { coming, popped } = this
    this.coming = null
    this.popped = 0
    this.index += popped
    const known = this.visits[this.index]
    if (coming) this.arrive(coming.visit, coming.replace)
    else if (!popped) this.arrive(shown, !known)
    else if (known && sameAddress(known, shown)) this.show(this.index)
    // The browser also remembers screens from before the first one here. What lies around them isn't known.
    else this.startWith(shown)
  }

  private arrive(visit: Visit, replace: boolean): void {
    const keep = replace ? this.index : this.index + 1
    this.visits = [...this.visits.slice(0, Math.max(keep, 0)), visit]
    this.show(this.visits.length - 1)
  }

  private startWith(visit: Visit): void {
    this.visits = [visit]
    this.show(0)
  }

  private show(index: number): void {
    const from = this.current
    this.index = index
    this.state.current = this.visits[index]!
    for (const tell of this.listeners) tell(this.state.current, from)
  }
}

export function paramsOf<N extends RouteName>(visit: Visit, _name: N): RouteParams<N> {
  return visit.params as RouteParams<N>
}

function sameAddress(a: Visit, b: Visit): boolean {
  return a.name === b.name && pathNames(a.name).every((name) => a.params[name] === b.params[name])
}

function sameVisit(a: Visit, b: Visit): boolean {
  return a.name === b.name && JSON.stringify(a.params) === JSON.stringify(b.params)
}
