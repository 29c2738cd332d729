import { h, type FunctionalComponent } from 'vue'

const parts = /viewBox='([^']*)' class='([^']*)'>(.*)<\/svg>/s

/**
 * One of `ionicons/icons`, as large as the text around it and in its colour. Their markup is part of the build. Screen
 * readers pass over it: what it says stands beside it in words.
 */
export const SvgIcon: FunctionalComponent<{ icon: string }> = ({ icon }) => {
  const [, viewBox, look, innerHTML] = parts.exec(icon)!
  return h('svg', { 'aria-hidden': true, class: look, viewBox, innerHTML })
}

SvgIcon.props = ['icon']
