import { createApp } from 'vue'
import '../../src/theme/theme.css'
import Landing from './Landing.vue'

createApp(Landing).mount('#app')
