import type { Position } from './location'

/** Degrees. */
export interface MapArea {
  north: number
  south: number
  east: number
  west: number
}

export interface MapAbility {
  /** Fills a page element with a map. Rejects when it can't be had. */
  draw(element: HTMLElement, look: MapLook): Promise<MapView>
}

export interface MapLook {
  centre: Position
  /** 16 shows some streets; one more doubles the scale. */
  zoom: number
  /** True: the map starts with the terrain and offers streets and satellite pictures, where the provider has them. */
  choice?: boolean
}

export interface MapView {
  readonly centre: Position
  /** What the map shows now. */
  readonly area: MapArea
  moveTo(centre: Position, zoom?: number): void
  fit(area: MapArea): void
  /** Draws a pin, unless the marker has a look of its own. */
  addMarker(position: Position, look?: MarkerLook): MapMarker
  /** Tells each step of a move that the person makes, and its end. */
  onMove(moving: () => void, moved: () => void): void
  remove(): void
}

/** A picture whose lower edge stands on its place. */
export interface MarkerLook {
  picture: string
  /** Pixels. */
  width: number
  height: number
  /** Higher ones stand before others. */
  order: number
}

export interface MapMarker {
  moveTo(position: Position): void
}

/** Rejects with the map service's status, such as `ZERO_RESULTS`. */
export interface Geocoder {
  /** Where an address is. Rejects when it finds nothing. */
  find(address: string): Promise<Position>
  /** The address at a position; null: the map service knows none. */
  addressAt(position: Position): Promise<FoundAddress | null>
  /** Addresses that fit what has been typed so far, those in `area` first. */
  suggest(text: string, area: MapArea): Promise<SuggestedPlace[]>
}

export interface FoundAddress {
  /** One line; commas separate its parts. */
  formattedAddress: string
  /** Postcode; empty: the map service knows none. */
  postcode: string
}

export interface SuggestedPlace {
  text: string
  find(): Promise<FoundPlace>
}

export interface FoundPlace extends FoundAddress {
  name: string
  position: Position | null
  /** What a map should show of it. */
  area: MapArea | null
}
