import { settings } from '../settings'

/** The provider's script finds its place by its name, and fills it. */
const { embedId, scripts, siteId } = settings.socialWall
const place = document.createElement('div')
place.id = `flockler-embed-${embedId}`
const script = document.createElement('script')
script.src = `${scripts}/embed/${siteId}/${embedId}`
script.async = true
document.body.append(place, script)
