/// <reference types="google.maps" />
import { importLibrary, setOptions } from '@googlemaps/js-api-loader'
import type { FoundPlace, MapLook, MapMarker, MapView, MarkerLook, Position } from '../platform'
import type { MapProvider } from './index'

const literal = ({ latitude, longitude }: Position) => ({ lat: latitude, lng: longitude })
const position = (place: google.maps.LatLng): Position => ({ latitude: place.lat(), longitude: place.lng() })
const area = (bounds: google.maps.LatLngBounds) => bounds.toJSON()

/** Import this file only when it is needed: it brings the provider's own scripts. */
export function googleMaps(key: string): MapProvider {
  // The loader needs the key when it loads its first library, so this comes before any
  // importLibrary call.
  setOptions({ key })
  /** Everything between the first letter and the chosen place counts as one question. */
  let session: google.maps.places.AutocompleteSessionToken | undefined

  // Gives the first result, or null for none. The service rejects when it finds nothing, which
  // becomes an empty list here; other failures are thrown on as their bare code, a string and not
  // an Error.
  async function geocode(request: google.maps.GeocoderRequest) {
    const { Geocoder } = await importLibrary('geocoding')
    const { results } = await new Geocoder().geocode(request).catch((error: { code?: string }) => {
      if (error.code === 'ZERO_RESULTS') return { results: [] }
      throw error.code ?? 'UNKNOWN_ERROR'
    })
    return results[0] ?? null
  }

  async function details(prediction: google.maps.places.PlacePrediction): Promise<FoundPlace> {
    // The choice ends the question, so the next letter typed gets a new token. It is dropped
    // before the wait, and so also when the fetch fails.
    session = undefined
    const { place } = await prediction.toPlace().fetchFields({
      fields: ['addressComponents', 'displayName', 'formattedAddress', 'location', 'viewport'],
    })
    return {
      name: place.displayName ?? prediction.text.text,
      formattedAddress: place.formattedAddress ?? '',
      postcode: postcodeOf(place.addressComponents ?? [])?.longText ?? '',
      position: place.location ? position(place.location) : null,
      area: place.viewport ? area(place.viewport) : null,
    }
  }

  return {
    async find(address) {
      const found = await geocode({ address })
      // An unknown address is a rejection here, whereas addressAt answers null for a place without
      // an address.
      return found ? position(found.geometry.location) : Promise.reject('ZERO_RESULTS')
    },
    async addressAt(place) {
      const found = await geocode({ location: literal(place) })
      return (
        found && {
          formattedAddress: found.formatted_address,
          postcode: postcodeOf(found.address_components)?.long_name ?? '',
        }
      )
    },
    async suggest(input, near) {
      const { AutocompleteSessionToken, AutocompleteSuggestion } = await importLibrary('places')
      const { suggestions } = await AutocompleteSuggestion.fetchAutocompleteSuggestions({
        input,
        locationBias: near,
        includedPrimaryTypes: ['street_address', 'premise', 'subpremise', 'route'],
        sessionToken: (session ??= new AutocompleteSessionToken()),
      })
      // Only a chosen suggestion asks for its details, through find. Suggestions that carry no
      // place are left out.
      return suggestions.flatMap(({ placePrediction: found }) =>
        found ? [{ text: found.text.text, find: () => details(found) }] : [],
      )
    },
    async draw(element, look) {
      // GoogleMapView uses google.maps.Map and Marker directly, and these exist only once both
      // libraries have loaded.
      await Promise.all([importLibrary('maps'), importLibrary('marker')])
      return new GoogleMapView(element, look)
    },
  }
}

/**
 * Geocoder results and places name their texts differently, long_name and longText, but both have
 * types; the generic keeps each caller's own shape.
 */
const postcodeOf = <Part extends { types: string[] }>(parts: Part[]) =>
  parts.find(({ types }) => types.includes('postal_code'))

class GoogleMapView implements MapView {
  private readonly map: google.maps.Map
  private readonly listeners: google.maps.MapsEventListener[] = []

  constructor(
    private readonly element: HTMLElement,
    { centre, zoom, choice = false }: MapLook,
  ) {
    this.map = new google.maps.Map(element, {
      center: literal(centre),
      zoom,
      disableDefaultUI: true,
      clickableIcons: false,
      gestureHandling: 'greedy',
      mapTypeId: choice ? 'terrain' : 'roadmap',
      mapTypeControl: choice,
      mapTypeControlOptions: {
        mapTypeIds: ['roadmap', 'satellite'],
        position: google.maps.ControlPosition.RIGHT_BOTTOM,
      },
    })
  }

  get centre(): Position {
    // The constructor sets a centre, so there is one to read.
    return position(this.map.getCenter()!)
  }

  get area() {
    // Bounds are undefined until the map has been laid out. Until then the area is the centre
    // alone, with north equal to south and east equal to west.
    return area(this.map.getBounds() ?? new google.maps.LatLngBounds(this.map.getCenter()))
  }

  moveTo(centre: Position, zoom?: number): void {
    this.map.setCenter(literal(centre))
    // Compares with undefined, so that zoom 0 still counts.
    if (zoom !== undefined) this.map.setZoom(zoom)
  }

  fit(wanted: google.maps.LatLngBoundsLiteral): void {
    this.map.fitBounds(wanted)
  }

  addMarker(place: Position, look?: MarkerLook): MapMarker {
    const marker = new google.maps.Marker({
      map: this.map,
      position: literal(place),
      zIndex: look?.order,
      icon: look && { url: look.picture, scaledSize: new google.maps.Size(look.width, look.height) },
    })
    return { moveTo: (next) => marker.setPosition(literal(next)) }
  }

  /** After a drag the map may glide on, so the move ends when it rests. The arrow keys move it too. */
  onMove(moving: () => void, moved: () => void): void {
    // True from a drag or arrow key until the map rests. The events center_changed and idle also
    // come after moveTo or fit, and this keeps those from being told: a drag gives moving, moving,
    // moved, and a later moveTo gives nothing.
    let byPerson = false
    const begin = () => (byPerson = true)
    this.element.addEventListener('keydown', ({ key }) => key.startsWith('Arrow') && begin())
    this.listeners.push(
      this.map.addListener('dragstart', begin),
      this.map.addListener('center_changed', () => byPerson && moving()),
      this.map.addListener('idle', () => {
        if (byPerson) moved()
        byPerson = false
      }),
    )
  }

  remove(): void {
    for (const listener of this.listeners) listener.remove()
    // Empties the element, which belongs to the caller, and leaves it in the page.
    this.element.replaceChildren()
  }
}
