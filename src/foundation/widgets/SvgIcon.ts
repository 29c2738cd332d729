import { arrowForward, chevronBack, chevronForward } from 'ionicons/icons'
import { onceEach } from '../values/onceEach'
import { h, type FunctionalComponent } from 'vue'

const pattern = /viewBox='([^']*)' class='([^']*)'>(.*)<\/svg>/s

/** Icons that the theme turns round where people read from right to left. */
const pointing = [arrowForward, chevronBack, chevronForward]

/** Taken apart once each, since lists show the same few icons again and again. */
const partsOf = onceEach((icon: string) => {
  const [, viewBox, look, innerHTML] = pattern.exec(icon)!
  return { viewBox, class: pointing.includes(icon) ? `${look} pointing` : look, innerHTML }
})

/**
 * One of `ionicons/icons`, as large as the text around it and in its colour. Their markup is part of the build. Screen
 * readers pass over it: what it says stands beside it in words.
 */
export const SvgIcon: FunctionalComponent<{ icon: string }> = ({ icon }) =>
  h('svg', { 'aria-hidden': true, ...partsOf(icon) })

SvgIcon.props = ['icon']
