import { shallowReactive, type Component } from 'vue'
import type { PageHistory } from '../../platform/platform'
import { tellAll } from '../../platform/tellAll'
import { addressOf, screenAt } from './screenAddress'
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
  readonly state = shallowReactive({
    current: null as Visit | null,
    screen: null as Component | null,
    /** The screen that was asked for, while its module is still being fetched. */
    coming: null as Visit | null,
  })
  /** Screens by their positions in the browser's history. Those from before the page was loaded are missing. */
  private visits: Visit[] = []
  /** The position of the screen that shows. The browser may be ahead, at one whose module is still being fetched. */
  private position: number
  private left: Visit | null = null
  private lastId = 0
  private readonly listeners = new Set<(to: Visit, from: Visit | null) => void>()
  private readonly failureListeners = new Set<(to: Visit, from: Visit | null) => void>()
  /** Resolves when the first screen shows. */
  readonly opened = new Promise<void>((resolve) => this.onChange(() => resolve()))

  constructor(
    private readonly history: PageHistory,
    private readonly load: (name: RouteName) => Promise<Component>,
  ) {
    this.position = history.position
    history.onStep(() => this.followBrowser())
  }

  get current(): Visit | null {
    return this.state.current
  }

  /** Whether somebody is on the way to another screen, whose module may still be fetched. */
  get isLeaving(): boolean {
    return !!this.state.coming
  }

  /** The screens that led here, the present one last. */
  get trail(): readonly Visit[] {
    let first = this.position
    while (this.visits[first - 1]) first -= 1
    return this.visits.slice(first, this.position + 1)
  }

  /** Whether people have just left one of these screens, even if the way back doesn't lead there. */
  comesFrom(...names: RouteName[]): boolean {
    return !!this.left && names.includes(this.left.name)
  }

  get previous(): Visit | null {
    return this.visits[this.position - 1] ?? null
  }

  /** Resolves when the screen shows. A second tap on the way to the same screen changes nothing. */
  go<N extends RouteName>(name: N, ...[params, how]: GoArgs<N>): Promise<void> {
    return this.follow(name, params, how)
  }

  /** Goes to a screen whose name is known only while the app runs. Its parameters have been checked elsewhere. */
  async follow(name: RouteName, params: object = {}, how?: HowToGo): Promise<void> {
    const visit = this.visit(name, params)
    const last = this.state.coming ?? this.current
    if (!how?.reload && last && sameVisit(last, visit)) return
    await this.enter(visit, how?.replace ? 'replace' : 'push')
  }

  /** Goes back over several screens at once; at the first one it stays. */
  back(steps = 1): void {
    const possible = Math.min(steps, this.trail.length - 1)
    if (possible > 0) this.history.go(-possible)
  }

  /** Goes back to a screen that gets these parameters, too. */
  backWith(params: object): void {
    Object.assign(this.previous?.params ?? {}, params)
    this.back()
  }

  /** Goes back, or to the landing screen where the app was opened on this screen. */
  backOrHome(steps = 1): void {
    if (this.previous) this.back(steps)
    else void this.go('app.before-home', {}, { replace: true })
  }

  /** Goes to a screen, which people find as they left it if they have just come from there. */
  backTo(name: 'app.before-home' | 'app.home'): void {
    if (this.previous?.name === name) this.back()
    else void this.go(name)
  }

  /** Changes the parameters of the present screen, also in its address, which counts when the page is loaded anew. */
  amend(params: object): void {
    const { current, history } = this
    // The browser may have gone on to a screen whose module is still being fetched.
    if (!current || history.position !== this.position) return
    Object.assign(current.params, params)
    history.replace(addressOf(current.name, current.params))
  }

  /** The present screen becomes the first one: nothing leads back from it. */
  clearHistory(): void {
    this.visits = []
    if (this.current) this.visits[this.position] = this.current
  }

  /** Fetches the module of a screen ahead. */
  prepare(name: RouteName): void {
    this.load(name).catch(() => {})
  }

  /** Tells every completed change of screen. */
  onChange(tell: (to: Visit, from: Visit | null) => void): () => void {
    this.listeners.add(tell)
    return () => this.listeners.delete(tell)
  }

  /** Tells when the module of a screen can't be fetched. The person stays where they are. */
  onFailure(tell: (to: Visit, from: Visit | null) => void): void {
    this.failureListeners.add(tell)
  }

  /** Follows a step back or forward in the browser, in place of any screen that is still on its way. */
  private followBrowser(): void {
    const { address, position } = this.history
    if (position === this.position) this.state.coming = null
    else this.enter(this.visits[position] ?? this.visitAt(address), 'replace').catch(() => {})
  }

  /** Shows the screen once its module is there, unless a newer wish has overtaken it. */
  private async enter(visit: Visit, way: 'push' | 'replace'): Promise<void> {
    this.state.coming = visit
    let screen: Component
    try {
      screen = await this.load(visit.name)
    } catch (error) {
      if (this.state.coming !== visit) return
      this.state.coming = null
      const stepped = this.history.position - this.position
      // `go(0)` would load the page anew.
      if (stepped) this.history.go(-stepped)
      for (const tell of this.failureListeners) tell(visit, this.current)
      throw error
    }
    if (this.state.coming !== visit) return
    this.state.coming = null
    this.history[way](addressOf(visit.name, visit.params))
    this.show(visit, screen)
  }

  private show(visit: Visit, screen: Component): void {
    const from = this.current
    this.left = from
    this.position = this.history.position
    this.visits[this.position] = visit
    this.state.current = visit
    this.state.screen = screen
    tellAll(this.listeners, visit, from)
  }

  private visitAt(address: string): Visit {
    const { name, params } = screenAt(address)
    return this.visit(name, params)
  }

  private visit(name: RouteName, given: object): Visit {
    const params: Record<string, unknown> = structuredClone(routes[name].defaults)
    for (const [key, value] of Object.entries(given)) if (value !== undefined) params[key] = value
    for (const key of pathNames(name)) params[key] = String(params[key])
    return { id: ++this.lastId, name, params }
  }
}

export function paramsOf<N extends RouteName>(visit: Visit, _name: N): RouteParams<N> {
  return visit.params as RouteParams<N>
}

function sameVisit(a: Visit, b: Visit): boolean {
  return a.name === b.name && JSON.stringify(a.params) === JSON.stringify(b.params)
}
