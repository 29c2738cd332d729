import { shallowReactive } from 'vue'

/** Milliseconds before the end at which it rests, on its last minute, until what people wait for has come. */
const REST = 20_000
const TICK = 1_000
const MINUTE = 60_000
/** Minutes that show while nobody knows how long it takes. */
const UNKNOWN = 15

export type CountdownEvent = 'complete' | 'start' | 'pause' | 'stop'

interface CountdownState {
  /** Milliseconds. */
  elapsed: number
  /** Milliseconds; NaN while it isn't known. */
  total: number
  status: 'STOPPED' | 'STARTED' | 'PAUSED'
}

/** Runs by the clock, so that a phone that slept shows the right time at once. */
export class Countdown {
  readonly state: CountdownState = shallowReactive({ elapsed: 0, total: NaN, status: 'STOPPED' })
  private began = 0
  private timer: ReturnType<typeof setInterval> | undefined

  constructor(private readonly tell: (event: CountdownEvent, seconds: number) => void = () => {}) {}

  get minutesLeft(): number {
    const { elapsed, total } = this.state
    return Number.isNaN(total) ? UNKNOWN : Math.max(0, Math.ceil((total - elapsed) / MINUTE))
  }

  /** Share from 0 to 1. */
  get share(): number {
    const { elapsed, total } = this.state
    return total > 0 ? Math.min(1, Math.max(0.001, elapsed / total)) : 0
  }

  setDuration(seconds: number | undefined): void {
    this.state.total = seconds === undefined ? NaN : 1000 * seconds
    this.run()
  }

  start(): void {
    const { elapsed, total, status } = this.state
    if (status === 'STARTED') return
    const over = elapsed >= total
    this.state.status = over ? 'STOPPED' : 'STARTED'
    this.forward(elapsed)
    this.tell(over ? 'complete' : 'start', elapsed / 1000)
  }

  forward(milliseconds: number): void {
    this.state.elapsed = milliseconds
    this.began = Date.now() - milliseconds
    this.run()
  }

  /** Goes to where a countdown that began at this moment would be now. An overdue one stays in its last minute. */
  forwardFrom(began: number): void {
    const elapsed = Date.now() - began
    const { total } = this.state
    this.forward(elapsed >= total ? total - REST : elapsed)
  }

  pause(): void {
    this.halt('PAUSED', 'pause')
  }

  stop(): void {
    this.halt('STOPPED', 'stop')
    this.state.elapsed = 0
  }

  /** Stops the clock of a countdown that no longer shows. */
  end(): void {
    clearInterval(this.timer)
  }

  private run(): void {
    this.end()
    if (this.state.status === 'STARTED') this.timer = setInterval(() => this.tick(), TICK)
  }

  private tick(): void {
    const elapsed = Date.now() - this.began
    const rest = this.state.total - REST
    if (elapsed > rest) this.end()
    this.state.elapsed = elapsed > rest ? Math.max(this.state.elapsed, rest) : elapsed
  }

  private halt(status: 'STOPPED' | 'PAUSED', event: CountdownEvent): void {
    if (this.state.status === 'STARTED') this.tick()
    this.end()
    this.state.status = status
    this.tell(event, this.state.elapsed / 1000)
  }
}
