/*
 * Draws a map with markers for the store, the goal and the courier, and moves them as the order
 * changes. Construction begins the search for a missing goal and a time limit; an answer lands in
 * `state.found`, from which `goal` and then `start` take it. `draw` needs a `start` that isn't
 * null, since the map is centred there. It sets up one watcher for each marker, and these end with
 * the lifetime, as does the map.
 */
import { shallowReactive, watch } from 'vue'
import { PATIENCE } from '../../foundation/ConnectionService'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { Trade } from '../../orders/records/trade'
import { getDriverOnMap } from '../../orders/tracking/couriers'
import type { MapMarker, MapView, MarkerLook, Position } from '../../platform/platform'
import { areaAround } from './areaAround'
import { markerLooks } from './markerLooks'

interface State {
  map: 'coming' | 'missing' | 'ready'
  /** The position of the address, where the order itself has none. */
  found: Position | null
}

/** Shows where an order comes from, where it goes, and where the courier is with it. */
export class OrderMapCtrl {
  readonly state: State = shallowReactive({ map: 'coming', found: null })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly order: () => Trade,
  ) {
    this.findPlaces()
  }

  /** Place with which the map begins; null: nobody knows any yet. */
  get start(): Position | null {
    // The store comes first; the goal, given or found by its address, only stands in for it.
    return placeOf(this.order().store) ?? this.goal
  }

  tryAgain(): void {
    // This repeats the search and the time limit, not the drawing: a map that failed to draw needs
    // another call of `draw`.
    this.state.map = 'coming'
    this.findPlaces()
  }

  async draw(element: HTMLElement): Promise<void> {
    const { life, order, state, use } = this
    // A map that can't be drawn becomes null here, so the caller sees 'missing' rather than a
    // rejected promise.
    const map = await use.platform.maps.draw(element, { centre: this.start!, zoom: 16 }).catch(() => null)
    state.map = map ? 'ready' : 'missing'
    if (!map) return
    life.onEnd(() => map.remove())
    // The screen may have closed while the map was being drawn; then no markers or watchers are
    // set up.
    if (life.ended) return
    const looks = markerLooks(use)
    this.mark(
      map,
      () => placeOf(order().store),
      () => looks.store(order().store),
    )
    this.mark(
      map,
      () => this.goal,
      () => looks.goal,
    )
    // Once the courier first shows, the map is fitted to courier and goal together. Without a goal
    // the courier stands alone, and `areaAround` adds its margin.
    this.mark(
      map,
      () => placeOf(getDriverOnMap(order())),
      () => looks.courier,
      (courier) => map.fit(areaAround(this.goal ? [courier, this.goal] : [courier])),
    )
  }

  private findPlaces(): void {
    const { life, state, use } = this
    const { tradeAddress } = this.order()
    // A failed search is ignored, as the time limit below deals with places that stay unknown.
    if (!this.goal && tradeAddress)
      use.platform.geocoder.find(tradeAddress).then((found) => (state.found = found), ignore)
    life.after(PATIENCE, () => {
      if (!this.start) state.map = 'missing'
    })
  }

  private get goal(): Position | null {
    return placeOf(this.order().deliveryDestination) ?? this.state.found
  }

  /**
   * The marker follows its place, which may become known late. `shown`: only the first time, since people move the map
   * themselves.
   */
  private mark(
    map: MapView,
    place: () => Position | null,
    look: () => MarkerLook,
    shown: (at: Position) => void = ignore,
  ): void {
    // One marker per call: the first known place creates it, with the look of that moment, and
    // later ones move it. If the place becomes null again, the marker stays where it was last.
    let marker: MapMarker | null = null
    const follow = (at: Position | null) => {
      if (at && !marker) {
        marker = map.addMarker(at, look())
        shown(at)
      } else if (at) marker?.moveTo(at)
    }
    this.life.onEnd(watch(place, follow, { immediate: true }))
  }
}

type MaybePlace = { [Key in keyof Position]?: number | null }

/**
 * A latitude of null, undefined or 0 counts as no place, while a missing longitude becomes 0. The
 * result is a new object each time, so a watcher on it also runs when the order changes but the
 * coordinates don't.
 */
const placeOf = (known: MaybePlace | null | undefined): Position | null =>
  known?.latitude ? { latitude: known.latitude, longitude: known.longitude ?? 0 } : null

function ignore(): void {}
