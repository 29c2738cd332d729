import { onceEach } from '../values/onceEach'
import { h, type FunctionalComponent } from 'vue'

const pattern = /viewBox='([^']*)' class='([^']*)'>(.*)<\/svg>/s

/** Lists show the same few again and again. */
const partsOf = onceEach((icon: string) => pattern.exec(icon)!)

/**
 * One of `ionicons/icons`, as large as the text around it and in its colour. Their markup is part of the build. Screen
 * readers pass over it: what it says stands beside it in words.
 */
export const SvgIcon: FunctionalComponent<{ icon: string }> = ({ icon }) => {
  const [, viewBox, look, innerHTML] = partsOf(icon)
  return h('svg', { 'aria-hidden': true, class: look, viewBox, innerHTML })
}

SvgIcon.props = ['icon']
