import type { Position } from '../platform'

/** Pixels from the north-west corner of the world's map. */
export interface Point {
  x: number
  y: number
}

/** At zoom 0 the world is one tile wide; each step doubles it. */
const worldSize = (zoom: number) => 256 * 2 ** zoom

export function toPoint({ latitude, longitude }: Position, zoom: number): Point {
  const northing = Math.asinh(Math.tan((latitude * Math.PI) / 180))
  return {
    x: worldSize(zoom) * (0.5 + longitude / 360),
    y: worldSize(zoom) * (0.5 - northing / (2 * Math.PI)),
  }
}

export function toPosition({ x, y }: Point, zoom: number): Position {
  const northing = 2 * Math.PI * (0.5 - y / worldSize(zoom))
  return {
    latitude: (Math.atan(Math.sinh(northing)) * 180) / Math.PI,
    longitude: 360 * (x / worldSize(zoom) - 0.5),
  }
}
