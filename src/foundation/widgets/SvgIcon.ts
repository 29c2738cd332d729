import { h, type FunctionalComponent } from 'vue'

/** One of `ionicons/icons`, as large as the text around it and in its colour. Their markup is part of the build. */
export const SvgIcon: FunctionalComponent<{ icon: string }> = ({ icon }) =>
  h('svg-icon', { innerHTML: icon.slice(icon.indexOf('<')) })

SvgIcon.props = ['icon']
