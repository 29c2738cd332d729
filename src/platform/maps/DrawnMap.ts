/*
 * Draws a map by shifting a background and a set of pins around one centre and zoom. Pointer and
 * arrow key events go through shift, which turns pixels into a new centre, redraws by way of
 * moveTo and then tells the moving callback; the moved callback follows when the finger lifts or
 * the key is released. Calls of moveTo or fit from outside redraw as well, but tell neither
 * callback. Pins are kept by latitude and longitude, and each drawing works out their pixels anew.
 */
import type { MapArea, MapMarker, MapView, MarkerLook, Position } from '../platform'
import './drawnMap.css'
import { toPoint, toPosition, type Point } from './mercator'

/** Pixels that one press of an arrow key moves the map. */
const STEP = 48
const arrows: Readonly<Record<string, Point>> = {
  ArrowUp: { x: 0, y: -STEP },
  ArrowDown: { x: 0, y: STEP },
  ArrowLeft: { x: -STEP, y: 0 },
  ArrowRight: { x: STEP, y: 0 },
}

/** Pixels that markers may take beside the places that they mark. */
const EDGE = 120
/** The closest zoom, at which one house fills the map. */
const CLOSEST = 18

/** A drawing of streets that moves under the finger or the arrow keys. It shows no real place. */
export class DrawnMap implements MapView {
  private readonly ground = document.createElement('div')
  private readonly markers = new Map<HTMLElement, Position>()
  private finger: Point | null = null
  /**
   * These do nothing until onMove replaces them, so the map can be moved before anyone listens.
   */
  private moving = () => {}
  private moved = () => {}

  constructor(
    element: HTMLElement,
    public centre: Position,
    private zoom: number,
  ) {
    const { ground } = this
    ground.className = 'drawn-map'
    // Without a tabIndex a div takes no focus, and the arrow keys would never reach it.
    ground.tabIndex = 0
    ground.setAttribute('role', 'application')
    ground.setAttribute('aria-label', element.getAttribute('aria-label') ?? '')
    ground.addEventListener('pointerdown', (event) => {
      // With the capture, moves keep coming here when the finger leaves the map, and losing it
      // ends the drag.
      ground.setPointerCapture(event.pointerId)
      this.finger = { x: event.clientX, y: event.clientY }
    })
    ground.addEventListener('pointermove', ({ clientX: x, clientY: y }) => {
      if (!this.finger) return
      // The difference is turned round: a finger 10 pixels further right gives x = -10, so the
      // centre goes west and the drawing follows the finger.
      this.shift({ x: this.finger.x - x, y: this.finger.y - y })
      this.finger = { x, y }
    })
    ground.addEventListener('lostpointercapture', () => {
      this.finger = null
      this.moved()
    })
    ground.addEventListener('keydown', (event) => {
      const step = arrows[event.key]
      if (step) this.shift(step)
    })
    ground.addEventListener('keyup', (event) => arrows[event.key] && this.moved())
    element.append(ground)
    this.draw()
  }

  get area(): MapArea {
    const { clientWidth: width, clientHeight: height } = this.ground
    const { x, y } = toPoint(this.centre, this.zoom)
    const northWest = toPosition({ x: x - width / 2, y: y - height / 2 }, this.zoom)
    const southEast = toPosition({ x: x + width / 2, y: y + height / 2 }, this.zoom)
    return {
      north: northWest.latitude,
      south: southEast.latitude,
      east: southEast.longitude,
      west: northWest.longitude,
    }
  }

  moveTo(centre: Position, zoom = this.zoom): void {
    Object.assign(this, { centre, zoom })
    this.draw()
  }

  fit({ north, south, east, west }: MapArea): void {
    const { clientWidth, clientHeight } = this.ground
    const isRoomy = (zoom: number) => {
      const corner = toPoint({ latitude: north, longitude: west }, zoom)
      const other = toPoint({ latitude: south, longitude: east }, zoom)
      // On a map 360 pixels wide the area may span 240, which leaves 120 for the markers.
      return other.x - corner.x + EDGE <= clientWidth && other.y - corner.y + EDGE <= clientHeight
    }
    let zoom = CLOSEST
    // Ends at zoom 1 even where that is not roomy, as on a map that is hidden and so has no width.
    while (zoom > 1 && !isRoomy(zoom)) zoom -= 1
    this.moveTo({ latitude: (north + south) / 2, longitude: (east + west) / 2 }, zoom)
  }

  addMarker(position: Position, look?: MarkerLook): MapMarker {
    const pin = document.createElement('span')
    pin.className = 'drawn-pin'
    if (look) {
      pin.style.cssText = `width: ${look.width}px; height: ${look.height}px; z-index: ${look.order}`
      pin.style.backgroundImage = `url("${encodeURI(look.picture)}")`
    }
    this.ground.append(pin)
    const moveTo = (place: Position) => {
      this.markers.set(pin, place)
      this.draw()
    }
    moveTo(position)
    return { moveTo }
  }

  onMove(moving: () => void, moved: () => void): void {
    Object.assign(this, { moving, moved })
  }

  remove(): void {
    this.ground.remove()
  }

  private shift(by: Point): void {
    const { x, y } = toPoint(this.centre, this.zoom)
    this.moveTo(toPosition({ x: x + by.x, y: y + by.y }, this.zoom))
    this.moving()
  }

  private draw(): void {
    const { x, y } = toPoint(this.centre, this.zoom)
    this.ground.style.backgroundPosition = `calc(50% - ${x % 480}px) calc(50% - ${y % 480}px)`
    for (const [pin, position] of this.markers) {
      const place = toPoint(position, this.zoom)
      // Percentages count the pin's own size, so the middle of its lower edge stands on the place.
      pin.style.translate = `calc(${place.x - x}px - 50%) calc(${place.y - y}px - 100%)`
    }
  }
}
