import type { MapAbility, MapArea, MapLook, MapView, MarkerLook, Position } from '../platform'

/** A map that a test moves like a finger would: `drag` and, at its end, `rest`. */
export class ScriptedMap implements MapView {
  removed = false
  readonly markers: { position: Position; look?: MarkerLook }[] = []
  private moving = () => {}
  private moved = () => {}

  constructor(public centre: Position) {}

  get area(): MapArea {
    const { latitude, longitude } = this.centre
    return { north: latitude, south: latitude, east: longitude, west: longitude }
  }

  drag(centre: Position): void {
    this.centre = centre
    this.moving()
  }

  rest(): void {
    this.moved()
  }

  moveTo(centre: Position): void {
    this.centre = centre
  }

  fit({ north, south, east, west }: MapArea): void {
    this.centre = { latitude: (north + south) / 2, longitude: (east + west) / 2 }
  }

  addMarker(position: Position, look?: MarkerLook) {
    const marker = { position, look }
    this.markers.push(marker)
    return { moveTo: (place: Position) => void (marker.position = place) }
  }

  onMove(moving: () => void, moved: () => void): void {
    Object.assign(this, { moving, moved })
  }

  remove(): void {
    this.removed = true
  }
}

/** Remembers the maps that were drawn. */
export class ScriptedMaps implements MapAbility {
  readonly drawn: ScriptedMap[] = []

  async draw(_element: HTMLElement, { centre }: MapLook): Promise<ScriptedMap> {
    const map = new ScriptedMap(centre)
    this.drawn.push(map)
    return map
  }
}
