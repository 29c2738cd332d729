import { shallowReactive } from 'vue'
import { settledWithin } from './settledWithin'

/**
 * How far the start of the app has come. It only goes on:
 * `opening`: it isn't known whom to ask, so requests wait;
 * `gathering`: what the phone keeps answers first;
 * `late`: the first screen isn't there after a moment, and a picture of it stands in;
 * `open`: the first screen is chosen, or the kept answers are void: the backend answers first;
 * `known`: what else the phone keeps has been read, and the landing screen shows its rows;
 * `drawn`: the first screen stands, and what nobody waits for begins;
 * `outdated`: the backend wants a newer app, and no screen is chosen any more.
 */
const stages = ['opening', 'gathering', 'late', 'open', 'known', 'drawn', 'outdated'] as const
export type Stage = (typeof stages)[number]

/** Milliseconds after which nothing is held back any longer for a first screen that doesn't come. */
const PATIENCE = 5_000

export class LoadingService {
  private readonly state = shallowReactive({ place: 0 })
  private readonly marks = stages.map(() => {
    let tell = () => {}
    const reached = new Promise<void>((resolve) => (tell = resolve))
    return { reached, tell }
  })

  has(stage: Stage): boolean {
    return this.state.place >= stages.indexOf(stage)
  }

  reach(stage: Stage): void {
    if (this.has(stage)) return
    this.state.place = stages.indexOf(stage)
    for (const { tell } of this.marks.slice(0, this.state.place + 1)) tell()
  }

  /** Resolves once the start has come so far. Whoever waits for the first screen goes on after a while in any case. */
  async reached(stage: Stage): Promise<void> {
    if (this.has(stage)) return
    const { reached } = this.marks[stages.indexOf(stage)]!
    await (stage === 'known' || stage === 'drawn' ? settledWithin(PATIENCE, reached) : reached)
  }
}
