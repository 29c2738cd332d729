import { h, type FunctionalComponent } from 'vue'

/**
 * One of `ionicons/icons`, as large as the text around it and in its colour. Their markup is part of the build. Screen
 * readers pass over it: what it says stands beside it in words.
 */
export const SvgIcon: FunctionalComponent<{ icon: string }> = ({ icon }) =>
  h('svg-icon', { 'aria-hidden': true, innerHTML: icon.slice(icon.indexOf('<')) })

SvgIcon.props = ['icon']
